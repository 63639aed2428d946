#pragma once

#include "boards/activity.h"
#include "core/singleton.h"
#include "engine/scene/binding.h"

#include <array>
#include <memory>

namespace plum {

class BoardManager;
class Camera;
class CameraTargetDelegate;
class EndBonus;
class LevelOpening;
class LevelResults;
class MapGoals;
class MapHints;
class MapSound;
class MapTurns;
class MatchResolver;
class MilkRoad;
class Shuffler;
class SpecialGoals;
class TurnMechanics;
enum class SpawnStringEffectType;
struct MapData;

namespace Match3 {
class TutorialController;
}

enum class VSTurn {
    Player,
    CPU
};

enum class GameFailResultReason {
    None,
    MissionFailed,
    ShuffleLimit
};

/// Runs one level of the map engine: starts it, waits for moves, and decides the win or the loss.
///
/// Everything that moves on the board holds one of the activity counters. Before acting, code checks one of
/// the gates, such as `CanIWait`. The subjects of a level (goals, matching, hints and so on) are parts that
/// this object owns; their routines run on it, so that one call stops them all.
class GameMain : public OptionalSingleton<GameMain> {
public:
    // Seconds.
    static constexpr float BounceTweenTime = 0.3f;
    static constexpr float BlockDropDelayTime = 0.15f;
    static constexpr float throwFlyingTime = 0.5f;
    static constexpr float CrowMovingTime = 0.583f;
    static constexpr float waitingTimeMovingBoardByOne = 0.4f;
    static constexpr float showTextEffectBaseDelayTime = 0.9f;
    /// The board counts as settled once a gate has stayed open for longer than this.
    static constexpr float kSettleSeconds = 0.1f;

    /// The drawing layer that lies over the board and the display.
    static constexpr auto kEffectLayer = "GameEffect";

    GameMain();
    ~GameMain() override;

    /// Throws outside a map scene. Code that also runs there asks `Instance()`.
    static GameMain& Main();

    // Parts

    /// Goal counters, flights to the goal panel, bring-down and milk bookkeeping: goals/map_goals.h
    MapGoals& Goals() const { return *goals; }

    /// Trapped figures, number chocolates, digging: goals/special_goals.h
    SpecialGoals& Specials() const { return *specials; }

    /// The milk road: goals/milk_road.h
    MilkRoad& Road() const { return *road; }

    /// What follows a swap or a booster: loop/map_turns.h
    MapTurns& Turns() const { return *turns; }

    /// From the goal banner to the first move: loop/level_opening.h
    LevelOpening& Opening() const { return *opening; }

    /// matching/match_resolver.h. `FindSolutions` and `FindMoves` are in matching/board_search.h.
    MatchResolver& Matches() const { return *matches; }

    /// matching/map_hints.h
    MapHints& Hints() const { return *hints; }

    /// matching/shuffler.h
    Shuffler& Shuffles() const { return *shuffles; }

    /// Rails, groups, crows, bags, slime, jam bottles and chameleons: turn_mechanics/turn_mechanics.h
    TurnMechanics& Mechanics() const { return *mechanics; }

    /// results/end_bonus.h
    EndBonus& Bonus() const { return *bonus; }

    /// Deciding and recording a win or a loss, continuing, quitting: results/level_results.h
    LevelResults& Results() const { return *results; }

    // Gates

    bool CanIAnimate() const { return gravity.IsIdle() && matching.IsIdle() && rolling.IsIdle(); }

    bool CanIMatch() const { return animate.IsIdle() && gravity.IsIdle() && rolling.IsIdle(); }

    /// No chip falls.
    bool IsLockDrop() const { return !dropLocks.IsIdle(); }

    bool CanIGravity() const { return !IsLockDrop() && (animate.IsIdle() || !gravity.IsIdle()); }

    /// The board is at rest.
    bool CanIWait() const {
        return animate.IsIdle() && CanIAnimate() && CanMoveBoard() && throwingMoveEffectCount.IsIdle();
    }

    bool CanINextTurn() const { return isTurnResultEnd && animate.IsIdle() && CanIAnimate(); }

    bool CanIShuffle() const {
        return CanINextTurn() && CanMoveBoard() && !IsLockDrop() && !isJustGenerateChip;
    }

    bool IsCompletedThrowCollectItem() const { return throwingCollectItemCount.IsIdle(); }

    bool CanMoveBoard() const { return fillingMilkEffectCount.IsIdle(); }

    bool CanISpewCandyFactory() const { return SpewingCandyFactoryCount.IsIdle(); }

    /// The only check of the player's input: the level is ready for a swap, and no popup is showing.
    bool AcceptsSwap() const;
    /// In a level against the computer, which no level text can ask for.
    bool IsComputersTurn() const;
    static bool IsPopupShowing();
    /// Every goal is met. With `isPreValueCheck`, pieces that still fly to the goal panel count too.
    bool IsGameSuccess(bool isPreValueCheck) const;
    /// Ends when the board has been at rest for longer than `seconds`.
    Routine WaitForRest(float seconds = kSettleSeconds) const;

    // The level

    /// Builds the record of this level, and starts it.
    void StartProto(int level);
    void StartProto(MapData mapData);
    /// For the board builder: before a level's first board, and before each of its boards.
    void Reset();
    void ResetBoard();

    int MoveCount() const { return moveCount; }

    /// Never below 0. The display follows.
    void SetMoveCount(int moves);

    void IncreaseMoveCount(int count) { SetMoveCount(moveCount + count); }

    int Score() const { return score; }

    void AddScore(int points);

    /// Something has happened on the board.
    void EventCounter() { ++eventCount; }

    int GetMovementID() { return ++lastMovementId; }

    void StartCombo() { ComboCount = 0; }

    /// Shows a banner, and keeps the board busy while it is up.
    Routine ShowTextEffect(SpawnStringEffectType effectTextType);

    // Activities

    /// Swaps, board motions and banners.
    ActivityCounter animate;
    /// Chips that are being removed.
    ActivityCounter matching;
    /// Candies that roll.
    ActivityCounter rolling;
    /// Chips that fall.
    ActivityCounter gravity;
    ActivityCounter fillingMilkEffectCount;
    /// Bought moves and boosters on their way to their counters.
    ActivityCounter throwingMoveEffectCount;
    /// Goal pieces on their way to the goal panel.
    ActivityCounter throwingCollectItemCount;
    ActivityCounter SpewingCandyFactoryCount;
    /// Blocks that were hit, and give their goal piece a moment later. Only a loss waits for them.
    ActivityCounter vanishingBlocks;
    /// Board motions and blasts during which no chip may fall.
    ActivityCounter dropLocks;

    // State that the board, the pieces and the display share with the loop

    /// Off while a board motion, a shuffle or a booster works, and after a result.
    bool isPlaying = false;
    /// A win or a loss has been decided.
    bool isGameResult = false;
    /// All that follows the last move has happened.
    bool isTurnResultEnd = true;
    /// On from the opening to the end of the level: matches resolve even while play is off, and scores get no
    /// combo multiplier.
    bool isBonusTime = false;
    /// Off until the head-start boosters are placed.
    bool canSwap = false;
    /// Refuses swaps. Nothing sets it.
    bool PauseControl = false;
    bool isTutorial = false;
    bool isJustGenerateChip = false;
    bool IsMovingNextMap = false;
    /// The opening zoom runs, and chips do not fall.
    bool doingStartCameraTween = false;
    /// No swap has been made yet.
    bool firstChipGeneration = false;
    /// A booster was used, or moves were dug up.
    bool IsGettingItem = false;
    bool IsUseBooster = false;
    VSTurn currentTurn = VSTurn::Player;

    /// Rises with every board event. Blocks take one hit for each.
    int eventCount = 0;
    /// `eventCount` at the last check for a shuffle.
    int shuffleOrder = 0;
    int lastMovementId = 0;
    /// Matches since the move began.
    int ComboCount = 0;
    /// Swaps that were kept.
    int swapEvent = 0;
    /// By `BoosterType`.
    std::array<int, 5> UsedBoosterCount{};

    /// The parent of all that flies to the display: at the origin, with scale 1, in the layer of the effects.
    Ref<SceneObject> flights;
    Ref<MapSound> sound;
    Ref<BoardManager> board;

    // The scene. A board without these, and without the display, plays all the same.

    Ref<Camera> UIGameCamera;
    Ref<Camera> GameEffectCamera;
    /// What lies behind the board. Its pictures darken while a booster is armed.
    Ref<SceneObject> bgRenderer;
    Ref<CameraTargetDelegate> gameCameraTargetDelegate;
    Ref<Match3::TutorialController> tutorialController;

    FIELDS(GameMain, flights, sound, board, UIGameCamera, GameEffectCamera, bgRenderer,
           gameCameraTargetDelegate, tutorialController);

private:
    void StartSession();
    Routine GamePlaySession();
    Routine CheckForShuffle();

    std::unique_ptr<MapGoals> goals;
    std::unique_ptr<SpecialGoals> specials;
    std::unique_ptr<MilkRoad> road;
    std::unique_ptr<MapTurns> turns;
    std::unique_ptr<LevelOpening> opening;
    std::unique_ptr<MatchResolver> matches;
    std::unique_ptr<MapHints> hints;
    std::unique_ptr<Shuffler> shuffles;
    std::unique_ptr<TurnMechanics> mechanics;
    std::unique_ptr<EndBonus> bonus;
    std::unique_ptr<LevelResults> results;

    int moveCount = 0;
    int score = 0;
};

} // namespace plum
