#include "map3/play/results/level_results.h"

#include "ads/tracking/play_counters.h"
#include "boards/level_flow.h"
#include "core/analytics/analytics.h"
#include "core/events.h"
#include "core/hooks.h"
#include "core/ledger.h"
#include "core/records/player_data.h"
#include "core/sound/audio.h"
#include "core/sound/sound_sfx.h"
#include "engine/graphics/render_target.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/level/map_data.h"
#include "map3/play/effects/spawn_types.h"
#include "map3/play/effects/ui_manager.h"
#include "map3/play/hud/match3_game_ui.h"
#include "map3/play/loop/map_cameras.h"
#include "map3/play/loop/map_sound.h"
#include "map3/play/results/end_bonus.h"
#include "ui/popup/popup_system.h"

namespace plum {

namespace {

constexpr int kMilestoneLevel = 44;
constexpr int kMilestoneLosses = 25;
constexpr float kBoardFadeSeconds = 0.5f;

// The values of `didPlayerQuit`.
constexpr int kPlayerLeft = -1;
constexpr int kPlayerRetried = 1;

/// A tap outside it does nothing.
PopupBase* OpenModalPopup(PopupType type) {
    return PopupSystem::GetOpenBuilder().SetType(type).SetBackBlockerEvent(nullptr).Open();
}

} // namespace

LevelResults::LevelResults(GameMain& owner) : game(owner) {
    Hooks().levelLeft.Add(this, [this] { isOver = true; });
}

void LevelResults::Reset() {
    isWon = waitContinue = isOver = false;
}

/// False when there is a result already, or the player has left.
bool LevelResults::Decide() {
    if (game.isGameResult || isOver) {
        return false;
    }

    UIManager::Instance().CancelBooster();
    game.isPlaying = false;
    game.isGameResult = true;
    return true;
}

// The win

void LevelResults::ResultGameWin() {
    if (Decide()) {
        isWon = isOver = true;
        game.Bonus().DoStartSweetFestival();
    }
}

void LevelResults::OpenClearPopup() {
    ReportLevelMilestone();
    MapData::SetMain(MapData(PlayerData::Current().match3Data.level));

    game.sound->SilenceEffects();
    game.sound->StopMusic();
    if (Match3GameUI* display = Match3GameUI::Instance()) {
        display->OnFestivalEnd();
    }
    if (game.gameCameraTargetDelegate) {
        TweenAlpha(game.gameCameraTargetDelegate->GetMaterial(), 0, kBoardFadeSeconds);
    }
    game.After(kBoardFadeSeconds, [] { TheFlow().ShowWin(); });
}

void LevelResults::ReportLevelMilestone() {
    PlayerData& player = PlayerData::Current();
    if (player.match3Data.level >= kMilestoneLevel &&
        !std::exchange(player.tempData.push_level_gequal44_event, true)) {
        AppEventTracker::PushEventLevelUnlock_Gequal44();
    }
}

// The loss

void LevelResults::ResultGameLose(GameFailResultReason reason) {
    if (!Decide()) {
        return;
    }

    failReason = reason;
    game.sound->StopMusic();
    if (reason == GameFailResultReason::ShuffleLimit) {
        // More moves would not help.
        isOver = true;
        TheFlow().ShowFail();
    } else {
        PopupFiveMoveMore();
    }
}

void LevelResults::PopupFiveMoveMore() {
    AudioManager::Play_SFX(AudioClipId::GameFail);

    // Bought moves fly into the display, so a board without one makes no offer.
    Match3GameUI* display = Match3GameUI::Instance();
    if (PopupBase* offer = display ? OpenModalPopup(PopupType::PopupGameLose) : nullptr) {
        offer->AcceptEvent =
            WhileAlive(display, [this](PopupValue moves) { TakeBoughtMoves(std::get<int>(moves)); });
        offer->DenyEvent = [](PopupValue) { GiveUp(); };
    }
}

/// A rescue pack may be delivered late, when the level is over.
void LevelResults::TakeBoughtMoves(int moves) {
    Match3GameUI& display = *Match3GameUI::Instance();
    // The rescue pack brings boosters too.
    display.UpdateTextBoosterCount();
    if (!isOver) {
        display.ThrowPurchasedItemEffect(SpawnStringEffectType::SuccessBuyMove, moves);
    }
}

void LevelResults::GiveUp() {
    Hooks().levelLeft.Raise();
    LoseLife();
    if (++PlayerData::Current().tempData.loseLevelCount == kMilestoneLosses) {
        AppEventTracker::PushEventLoseLevelCount_Gequa25();
    }
    GlobalEventObserver::InvokeFinishLevelEvent(false, 0);
    OpenModalPopup(PopupType::PopupGameStart);
}

void LevelResults::DoGameContinue() {
    // Moves that were dug up may land after the win. Those of a late rescue pack may land while play goes on,
    // or is off for a shuffle, which would fail if it were switched on.
    if (isOver || !game.isGameResult) {
        return;
    }

    game.sound->PlayGameBGM();
    Continue();
}

void LevelResults::Continue() {
    waitContinue = false;
    game.isPlaying = true;
    game.isGameResult = false;
}

// Quitting

void LevelResults::OnPressButtonExit() {
    SoundSFX::Play(SFXIndex::ButtonClick);
}

void LevelResults::OnEventExitYes() {
    AppEventManager::m_TempBox().didPlayerQuit = kPlayerLeft;
    ForceQuitProgress();
}

void LevelResults::OnEventGameRetry() {
    AppEventManager::m_TempBox().didPlayerQuit = kPlayerRetried;
    ForceQuitProgress();
}

void LevelResults::ForceQuitProgress() {
    // First, because a board motion that is stopped switches play back on.
    game.StopAllRoutines();
    game.isPlaying = false;
    game.isGameResult = true;

    PopupSystem::Instance().CloseAllPopupsImmediately();
    game.board->RemoveBoard();
}

} // namespace plum
