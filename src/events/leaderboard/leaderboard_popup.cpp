#include "core/platform/remote_config.h"
#include "core/records/player_data.h"
#include "engine/ui/tabs.h"
#include "ui/popup/popup_system.h"

namespace plum {

/// The rankings: a tab for each leaderboard.
class UIPopupLeaderBoard : public PopupBase {
public:
    void Show() override {
        PopupBase::Show();
        PlayStandardOpening();
        canClose = true;
        tabGroupSlide->Initialize();
    }

    void Close(bool forceDestroying) override {
        PlayStandardClosing(forceDestroying, [this] { Invoke(PostAnimateHideEvent); });
    }

private:
    Ref<TabGroupSlide> tabGroupSlide;

    FIELDS_EXTENDING(UIPopupLeaderBoard, PopupBase, tabGroupSlide);
};

/// Opens the rankings from the home screen, once the player is past their unlock level.
class LeaderboardButton : public Component {
    void OnStart() override {
        const int unlockLevel = GameRemoteConfigHandler::Instance().levelUnlockLeaderboard;
        Owner()->SetActive(PlayerData::Current().match3Data.level > unlockLevel);
    }

    void OnPressButton() { OpenPopup(PopupType::PopupLeaderboard, CurrentPopupBehaviour::HideTemporary); }

    HANDLERS(OnPressButton);
};

REGISTER_COMPONENT(UIPopupLeaderBoard);
REGISTER_COMPONENT(LeaderboardButton);

} // namespace plum
