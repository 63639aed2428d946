#include "ads/tracking/tracker.h"
#include "core/records/player_data.h"
#include "events/season_pass/season_pass.h"
#include "ui/popup/popup_system.h"
#include "ui/widgets/countdown.h"

namespace plum {

/// The season pass's home button, with a countdown and a badge for new progress.
class SeasonPassButton : public Component {
    void OnCreate() override {
        // A popup may have paid prizes, and the season may have ended behind it.
        PopupSystem::Instance().ClearPopupEvent.Add(this, &SeasonPassButton::Refresh);
    }

    void OnStart() override { Refresh(); }

    /// The season may have ended while the game was away.
    void OnPause(bool) override { RefreshUnlessCovered(); }

    /// An open popup still pays the prizes of a season that is over.
    void RefreshUnlessCovered() {
        if (!PopupSystem::Instance().IsShowingPopup()) {
            Refresh();
        }
    }

    void Refresh() {
        SeasonPassUtility::StartDueSeason();

        const PlayerSeasonPassData& data = PlayerData::Current().seasonPassData;
        const bool hasNews = SeasonPassUtility::Unlocked() && (data.sliderCanMove || !data.isIntroduce);
        noti->SetActive(hasNews || SeasonPassUtility::Available());
        countdown->Start(SeasonPassUtility::GetRemainingTimeInSeconds, [this] { RefreshUnlessCovered(); });
    }

    void ButtonPressed() {
        Tracker::LogEvent("season_pass_button");
        OpenPopup(PopupType::PopupSeasonPass);
    }

    Ref<Countdown> countdown;
    Ref<SceneObject> noti;

    FIELDS(SeasonPassButton, countdown, noti);
    HANDLERS(ButtonPressed);
};

REGISTER_COMPONENT(SeasonPassButton);

} // namespace plum
