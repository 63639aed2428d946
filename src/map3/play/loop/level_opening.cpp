#include "map3/play/loop/level_opening.h"

#include "boards/level_flow.h"
#include "core/sound/audio.h"
#include "core/sound/sound_sfx.h"
#include "core/util/utils.h"
#include "engine/tween/tween.h"
#include "map3/board/board/board_fixtures.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/cells/slot.h"
#include "map3/board/level/map_data.h"
#include "map3/play/effects/spawn_types.h"
#include "map3/play/hud/match3_game_ui.h"
#include "map3/play/lessons/tutorial_controller.h"
#include "map3/play/loop/game_main.h"
#include "map3/play/loop/map_sound.h"
#include "map3/play/loop/map_turns.h"
#include "map3/play/matching/board_search.h"
#include "ui/widgets/goal_views.h"

namespace plum {

namespace {

constexpr float kHomeMusicFadeSeconds = 2;
constexpr float kLevelMusicDelay = 1.5f;

constexpr float kZoomStartScale = 0.7f;
constexpr float kZoomDelay = 0.5f;
constexpr float kZoomSeconds = 0.8f;

constexpr float kRoadOpeningDelay = 1;

/// For the ad, and again for the head-start booster.
constexpr int kExtraMovesEach = 3;
constexpr float kExtraMovesDelay = 0.35f;
constexpr float kHeadStartDelayAfterExtraMoves = 2;

constexpr float kHeadStartDelay = 0.75f;
constexpr float kHeadStartInterval = 0.4f;

} // namespace

std::vector<GoalPicture> GoalPicturesOf(const MapData& level) {
    std::vector<GoalPicture> pictures;
    for (const MapDataCollectBlock& goal : level.collectBlocks) {
        const CollectBlockType kind = goal.GetCollectBlockType();
        if (kind != CollectBlockType::Null && goal.count > 0) {
            pictures.push_back({CollectBlockView::GetCollectSprite(kind, goal.blockType), goal.count});
        }
    }
    return pictures;
}

void LevelOpening::Begin() {
    const MapData& level = MapData::Main();

    AudioManager::Instance().CrossOut(kHomeMusicFadeSeconds, true);
    game.sound->SoundConnectDelay(kLevelMusicDelay);
    ZoomIn();

    std::vector<GoalPicture> goals;
    if (Match3GameUI* display = Match3GameUI::Instance()) {
        display->Reset(0, level.moveCount, level.collectBlocks, level.gid);
        display->Hide(false);
        goals = GoalPicturesOf(level);
    }
    TheFlow().ShowGoalBanner(goals, WhileAlive(&game, [this] { OnMessageStartCompleted(); }));
}

void LevelOpening::ZoomIn() {
    game.doingStartCameraTween = true;
    TweenScale(game.board->slotGroup, BoardManager::kRestScale, kZoomSeconds)
        .From(Vec2(kZoomStartScale))
        .SetDelay(kZoomDelay)
        .SetEase(Ease::OutQuad)
        .SetOwner(&game)
        .OnComplete([this] { game.doingStartCameraTween = false; });
}

void LevelOpening::SkipTutorial() {
    game.isPlaying = true;
    ProcessAfterOnMessageStartCompleted();
}

void LevelOpening::OnMessageStartCompleted() {
    ProcessAfterOnMessageStartCompleted();
    if (Match3GameUI* display = Match3GameUI::Instance()) {
        display->UpdateTextBoosterCount();
    }
}

void LevelOpening::ProcessAfterOnMessageStartCompleted() {
    const GoalTarget target = MapData::Main().target;
    game.canSwap = false;

    if (target == GoalTarget::Jelly) {
        GenerateJellyFirst(*game.board);
        GenerateEmptyTile(*game.board);
    }
    game.StartRoutine(
        game.Turns().FirstDynamicBoard(target == GoalTarget::Candlewyn ? kRoadOpeningDelay : 0));

    if (Match3GameUI* display = Match3GameUI::Instance()) {
        display->Show(true);
    }

    const int extraMoves = kExtraMovesEach * (rewardMove3ByADStart + Has(HeadStartBoosterType::Move));
    if (extraMoves == 0) {
        StartHeadStartAndLesson();
        return;
    }

    game.After(kExtraMovesDelay, [this, extraMoves] { GrantExtraMoves(extraMoves); });
    game.After(kHeadStartDelayAfterExtraMoves, [this] { StartHeadStartAndLesson(); });
}

bool LevelOpening::Has(HeadStartBoosterType booster) const {
    return headstartBooster[static_cast<size_t>(booster)] > 0;
}

void LevelOpening::GrantExtraMoves(int moves) {
    rewardMove3ByADStart = false;
    if (Match3GameUI* display = Match3GameUI::Instance()) {
        display->ThrowPurchasedItemEffect(SpawnStringEffectType::SuccessBuyMove, moves);
    } else {
        game.IncreaseMoveCount(moves);
    }
}

void LevelOpening::StartHeadStartAndLesson() {
    game.StartRoutine(PlaceHeadStartBooster());
    if (game.tutorialController) {
        game.tutorialController->StartWithGID(MapData::Main().gid);
    }
}

Routine LevelOpening::PlaceHeadStartBooster() {
    BoardManager& board = *game.board;

    game.isBonusTime = true;
    co_await Seconds(kHeadStartDelay);

    std::vector<Powerup> powerups;
    if (Has(HeadStartBoosterType::Rocket)) {
        powerups.push_back(Powerup::ColorHBomb);
        powerups.push_back(Powerup::ColorVBomb);
    }
    if (Has(HeadStartBoosterType::Bomb)) {
        powerups.push_back(Powerup::SimpleBomb);
        powerups.push_back(Powerup::SimpleBomb);
    }

    for (const Powerup powerup : powerups) {
        // Chosen one at a time, because the opening motion may be moving cells meanwhile.
        std::vector<Ref<Slot>> cells = FindPlainChipCells(board);
        if (cells.empty()) {
            break;
        }

        const Slot* cell = RulesRandom().Pick(cells);
        SoundSFX::PlayCap(SFXIndex::Fusion);
        board.spawner.AddPowerup(cell->x, cell->y, powerup);
        co_await Seconds(kHeadStartInterval);
    }
    game.canSwap = true;
}

} // namespace plum
