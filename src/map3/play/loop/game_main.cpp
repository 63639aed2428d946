#include "map3/play/loop/game_main.h"

#include "ads/tracking/play_counters.h"
#include "core/records/app_temp_data.h"
#include "core/sound/sound_sfx.h"
#include "core/util/utils.h"
#include "engine/graphics/camera.h"
#include "engine/scene/prefab_pool.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/input/animation_controller.h"
#include "map3/board/level/map_data.h"
#include "map3/play/effects/map_pools.h"
#include "map3/play/effects/spawn_tables.h"
#include "map3/play/goals/map_goals.h"
#include "map3/play/goals/milk_road.h"
#include "map3/play/goals/special_goals.h"
#include "map3/play/hud/match3_game_ui.h"
#include "map3/play/lessons/tutorial_controller.h"
#include "map3/play/loop/level_opening.h"
#include "map3/play/loop/map_cameras.h"
#include "map3/play/loop/map_sound.h"
#include "map3/play/loop/map_turns.h"
#include "map3/play/matching/map_hints.h"
#include "map3/play/matching/match_resolver.h"
#include "map3/play/matching/shuffler.h"
#include "map3/play/results/end_bonus.h"
#include "map3/play/results/level_results.h"
#include "map3/play/turn_mechanics/turn_mechanics.h"
#include "ui/popup/popup_system.h"

namespace plum {

REGISTER_COMPONENT(GameMain);

GameMain::GameMain()
    : goals(std::make_unique<MapGoals>(*this)), specials(std::make_unique<SpecialGoals>(*this)),
      road(std::make_unique<MilkRoad>(*this)), turns(std::make_unique<MapTurns>(*this)),
      opening(std::make_unique<LevelOpening>(*this)), matches(std::make_unique<MatchResolver>(*this)),
      hints(std::make_unique<MapHints>(*this)), shuffles(std::make_unique<Shuffler>(*this)),
      mechanics(std::make_unique<TurnMechanics>(*this)), bonus(std::make_unique<EndBonus>(*this)),
      results(std::make_unique<LevelResults>(*this)) {}

GameMain::~GameMain() = default;

GameMain& GameMain::Main() {
    GameMain* game = Instance();
    if (!game) {
        throw std::logic_error("no map level is running");
    }
    return *game;
}

// Gates

bool GameMain::AcceptsSwap() const {
    const bool isPlayersTurn = canSwap && isPlaying && !PauseControl && isTurnResultEnd && CanIWait();
    const bool isOver = isGameResult || moveCount == 0 || IsGameSuccess(true) || road->isConnectedCandlewyn;
    const Match3GameUI* display = Match3GameUI::Instance();
    const bool isAimingBooster = display && display->isPlayingBoosterItem;
    if (!isPlayersTurn || isOver || isAimingBooster || mechanics->canBombCandyFactory) {
        return false;
    }

    return board->isFirstJellyComplete && !IsPopupShowing();
}

bool GameMain::IsComputersTurn() const {
    return MapData::Main().target == GoalTarget::RescueVS && currentTurn == VSTurn::CPU;
}

bool GameMain::IsPopupShowing() {
    const PopupSystem* popups = PopupSystem::Existing();
    return popups && popups->IsShowingPopup();
}

bool GameMain::IsGameSuccess(bool isPreValueCheck) const {
    return goals->IsGameSuccess(isPreValueCheck);
}

Routine GameMain::WaitForRest(float seconds) const {
    return Utils::WaitFor([this] { return CanIWait(); }, seconds);
}

// The start

void GameMain::StartProto(int level) {
    StartProto(MapData(level));
}

void GameMain::StartProto(MapData mapData) {
    // What a stopped routine restores must not reach the new level.
    StopAllRoutines();

    AppTempData::Current().watch_ads_reward_3moves_count = 0;
    bonus->PrepareCoins();
    LevelResults::ReportLevelMilestone();

    mapData.currentBoardDataIndex = 0;
    mapData.currentLineDataIndex = 0;
    MapData::SetMain(std::move(mapData));
    AppEventManager::m_TempBox().InitGamePlay();

    board->StartBoard();
    StartSession();
    opening->Begin();
}

void GameMain::Reset() {
    MapPools::GameEffect().RestoreAll();
    MapPools::Blocks().RestoreAll();

    for (ActivityCounter* counter :
         {&animate, &matching, &rolling, &gravity, &throwingMoveEffectCount, &throwingCollectItemCount,
          &SpewingCandyFactoryCount, &vanishingBlocks, &dropLocks}) {
        counter->Reset();
    }
    ResetBoard();

    isPlaying = isTurnResultEnd = firstChipGeneration = true;
    isGameResult = isBonusTime = canSwap = PauseControl = false;
    isJustGenerateChip = IsMovingNextMap = false;
    currentTurn = VSTurn::Player;
    eventCount = shuffleOrder = lastMovementId = swapEvent = score = 0;
    UsedBoosterCount = {};
    SetMoveCount(MapData::Main().moveCount);

    goals->Reset();
    road->Reset();
    mechanics->Reset();
    results->Reset();
    shuffles->shuffleOccurredCount = 0;
}

void GameMain::ResetBoard() {
    fillingMilkEffectCount.Reset();
}

void GameMain::StartSession() {
    const MapData& level = MapData::Main();
    if (level.target != GoalTarget::Jelly) {
        board->isFirstJellyComplete = true;
    }

    goals->Load(level);
    specials->ActiveNumberChocolate(1);
    hints->SetBestMovesNull();

    StartRoutine(GamePlaySession());
    if (level.target == GoalTarget::Candlewyn) {
        StartRoutine(road->CandlewynRoutine());
    }
    StartRoutine(hints->ShowingHintRoutine());
    StartRoutine(matches->FindingSolutionsRoutine());
    AnimationController::Instance().ProcessAnimation();
}

// The loop

/// A result is decided only at rest, and a loss only when all that follows the last move has happened.
Routine GameMain::GamePlaySession() {
    while (true) {
        co_await Until([this] { return isPlaying; });
        co_await Until([this] {
            // The reward of a late payment may bring moves once it is collected.
            const bool mayBeSaved = !vanishingBlocks.IsIdle() || IsPopupShowing();
            return CanIWait() && mechanics->completeBombCandyFactory && !(moveCount == 0 && mayBeSaved);
        });

        if (IsGameSuccess(true)) {
            // The last pieces may still be flying to the goal panel.
            co_await Until([this] { return IsGameSuccess(false); });
            results->ResultGameWin();
            co_return;
        }

        if (moveCount == 0 && isTurnResultEnd) {
            results->ResultGameLose(GameFailResultReason::MissionFailed);
            results->waitContinue = true;
            co_await Until([this] { return !results->waitContinue; });
        }

        co_await Until([this] { return CanINextTurn(); });
        if (!isGameResult) {
            co_await CheckForShuffle();
        }
        co_await NextFrame();
    }
}

Routine GameMain::CheckForShuffle() {
    const auto isTurnOver = [this] { return CanINextTurn(); };

    co_await Utils::WaitFor(isTurnOver, kSettleSeconds);
    co_await Until([this] { return CanMoveBoard(); });
    // Not only after a board event: a slime or a yarn can take the last move on its own.
    if (isPlaying && eventCount >= shuffleOrder && !IsGameSuccess(true)) {
        shuffleOrder = eventCount;
        co_await shuffles->Shuffle(false);
    }
    co_await Utils::WaitFor(isTurnOver, kSettleSeconds);
}

// What the display shows

void GameMain::SetMoveCount(int moves) {
    moveCount = std::max(moves, 0);
    if (Match3GameUI* display = Match3GameUI::Instance()) {
        display->SetMoveCount(moveCount);
    }
}

void GameMain::AddScore(int points) {
    score += points;
    if (Match3GameUI* display = Match3GameUI::Instance()) {
        display->SetTargetScore(score);
    }
}

Routine GameMain::ShowTextEffect(SpawnStringEffectType effectTextType) {
    if (!board->slotGroup) {
        co_return;
    }

    SoundSFX::Play(SFXIndex::SlidePopupShow);
    SoundSFX::Play(SFXIndex::SlidePopupHide, false, showTextEffectBaseDelayTime);
    if (effectTextType == SpawnStringEffectType::TextEffectShuffle) {
        SoundSFX::Play(SFXIndex::Shuffle);
    }

    const ActivityHold busy = animate.Hold();
    const Ref<SceneObject> banner = SpawnStringEffect::GetSpawnEffectObject(effectTextType, flights);
    if (const Camera* camera = Camera::Main(); banner && camera) {
        banner->SetWorldPosition(Vec2(camera->Owner()->WorldPosition()));
    }
    co_await NextFrame();

    if (banner) {
        MapPools::GameEffect().RestoreAfter(banner, showTextEffectBaseDelayTime);
    }
    co_await Seconds(showTextEffectBaseDelayTime);
}

} // namespace plum
