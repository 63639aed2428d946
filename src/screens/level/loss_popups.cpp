#include "screens/level/loss_popups.h"

#include "ads/tracking/tracker.h"
#include "core/analytics/analytics.h"
#include "core/hooks.h"
#include "core/records/player_data.h"
#include "core/scenes/scene_loader.h"
#include "core/sound/audio.h"
#include "match3/engine/root/game_manager.h"
#include "screens/level/level_passage.h"
#include "ui/popup/popup_animation.h"
#include "ui/popup/popup_system.h"

namespace plum {

REGISTER_COMPONENT(LifeCostNote);
REGISTER_COMPONENT(PopupGameFail);
REGISTER_COMPONENT(PopupGameGiveup);

namespace {

constexpr float kFailOpeningSeconds = 0.1f;
constexpr int kGameOverMilestone = 40;
constexpr int kGiveUpMilestone = 25;

void CountGameOver(PlayerData& player) {
    if (++player.countgameover > kGameOverMilestone &&
        !std::exchange(player.tempData.push_40_times_gameover, true)) {
        LogMilestone("40_times_Gameover");
    }

    if (player.match3Data.level <= 50) {
        LogMilestone("game_over_50");
    } else if (player.match3Data.level < 100) {
        LogMilestone("game_over_50_100");
    }
}

bool AreLivesUnlimited() {
    return PlayerData::Current().stamina.GetInfinityRemainingTime() > 0;
}

void GoHome() {
    LeaveLevelFor(LoadSceneUtility::HomeDesignSceneName);
}

} // namespace

void LifeCostNote::OnUpdate() {
    const bool free = AreLivesUnlimited();
    cost->SetActive(!free);
    if (whenFree) {
        whenFree->SetActive(free);
    }
}

void PopupGameFail::Show() {
    PlayerData& player = PlayerData::Current();
    const int level = player.match3Data.level;

    lostLife->SetActive(!AreLivesUnlimited());
    ChargeLostLevel();
    CountGameOver(player);
    AudioManager::Play_SFX(AudioClipId::GameFail);
    PopupAnimationUtility::AnimateAlpha(canvasGroup, Ease::Linear, 0, 1, kFailOpeningSeconds);
    PopupAnimationUtility::AnimateScale(panel, Ease::OutQuart, 0.8f, 1, kFailOpeningSeconds);

    AppEventTracker::LogEventLevelStatus(level, Analytics::LevelType::_end, Analytics::LevelStatus::_lose,
                                         Analytics::LevelButton::NONE, -1, player.match3Data.turnPlay, 0,
                                         LevelStartTime());
    CrashReport::Log(fmt::format("Game Fail: level {}", level));
}

void PopupGameFail::Home() {
    TrackEvent("skip");
    GoHome();
}

void PopupGameFail::Replay() {
    TrackEvent("retry");
    Dismiss();
    OpenPopup(PopupType::PopupGameStart, CurrentPopupBehaviour::HideTemporary);
}

void PopupGameFail::TrackEvent(const std::string& action) const {
    const double seconds = (DateTimeUtility::GetUtcNow() - LevelStartTime()).TotalSeconds();
    Tracker::LogEvent("lose_popup", {{"action_name", action},
                                     {"time_show", fmt::to_string(seconds)},
                                     {"turn_show", ""},
                                     {"level", std::to_string(PlayerData::Current().match3Data.level)}});
}

void PopupGameGiveup::Show() {
    PlayStandardOpening();
}

void PopupGameGiveup::OnStart() {
    const bool warns = static_cast<bool>(PostAnimateShowEvent);

    choiceForm->SetActive(!warns);
    warningForm->SetActive(warns);
    if (warns) {
        UIPopupMessage::Show();
    }
}

void PopupGameGiveup::PressConfirm() {
    if (RequireLife()) {
        GiveUp();
        PopupSystem::GetOpenBuilder().SetType(PopupType::PopupGameStart).SetBackBlockerEvent(nullptr).Open();
    }
}

void PopupGameGiveup::PressHomeDesign() {
    GiveUp();
    Hold(this);
    AfterInterstitial("back_decor", IsInterstitialDue(), GoHome);
}

void PopupGameGiveup::GiveUp() const {
    Accept();
    // The board may still be running behind the popup, and must not charge or pay the level again.
    Hooks().levelLeft.Raise();
    ChargeLostLevel();
    if (++PlayerData::Current().tempData.loseLevelCount == kGiveUpMilestone) {
        AppEventTracker::PushEventLoseLevelCount_Gequa25();
    }
}

} // namespace plum
