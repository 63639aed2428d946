#include "events/season_pass/season_pass_button.h"

#include "ads/tracking/tracker.h"
#include "core/records/player_data.h"
#include "events/season_pass/season_pass.h"
#include "ui/popup/popup_system.h"
#include "ui/widgets/countdown.h"

namespace plum {

REGISTER_COMPONENT(SeasonPassButton);

void SeasonPassButton::OnStart() {
    SeasonPassUtility::StartDueSeason();
    Refresh();
}

void SeasonPassButton::OnPause(bool) {
    // The season may have ended while the game was away. An open popup still pays its prizes.
    if (!PopupSystem::Instance().IsShowingPopup()) {
        OnStart();
    }
}

void SeasonPassButton::Refresh() {
    const PlayerSeasonPassData& data = PlayerData::Current().seasonPassData;
    const bool hasNews = SeasonPassUtility::Unlocked() && (data.sliderCanMove || !data.isIntroduce);
    noti->SetActive(hasNews || SeasonPassUtility::Available());
    countdown->Start(SeasonPassUtility::GetRemainingTimeInSeconds);
}

void SeasonPassButton::ButtonPressed() {
    Tracker::LogEvent("season_pass_button");
    OpenPopup(PopupType::PopupSeasonPass);
}

} // namespace plum
