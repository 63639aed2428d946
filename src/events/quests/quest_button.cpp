#include "core/records/player_data.h"
#include "core/sound/audio.h"
#include "events/quests/daily_quests.h"
#include "ui/popup/popup_system.h"

namespace plum {

/// The daily quests' home button. It shows a badge while a quest can be claimed.
class DailyQuestButton : public Component {
    /// Half of the quests can be completed at home.
    void OnUpdate() override {
        noticeObject->SetActive(QuestUtility::AnyClaimable(PlayerData::Current().questData));
    }

    void ButtonPress() {
        AudioManager::Play_SFX(AudioClipId::PopupOpen);
        OpenPopup(PopupType::PopupDailyQuest);
    }

    Ref<SceneObject> noticeObject;

    FIELDS(DailyQuestButton, noticeObject);
    HANDLERS(ButtonPress);
};

REGISTER_COMPONENT(DailyQuestButton);

} // namespace plum
