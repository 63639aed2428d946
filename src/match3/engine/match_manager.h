#pragma once

#include "boards/activity.h"
#include "core/singleton.h"
#include "engine/base/event.h"
#include "engine/data/fields.h"
#include "match3/engine/bonus_round.h"
#include "match3/engine/cells/board.h"
#include "match3/engine/hints.h"
#include "match3/engine/level_member.h"
#include "match3/engine/level_view.h"
#include "match3/engine/piece_placer.h"
#include "match3/stage/stage_record.h"

#include <array>
#include <memory>
#include <vector>

namespace plum {

class BaseStep;
class Border;
class SceneObject;

NAMED_ENUM(MatchState, PrepareGame = 0, Playing = 1, Shuffling = 2, BonusTime = 3, GameClear = 4,
           GameFail = 5);

/// What a touch on a piece does.
NAMED_ENUM(TouchState, Switching = 0, CashItemUse = 1, JellyMonDrop = 2);

NAMED_ENUM(StepType, Wait = 0, Shuffling = 1, Matching = 2, TimeBomb = 3, IceCream = 4, ConveyerBelt = 5,
           Chameleon = 6, MagicColor = 7, BearJump = 8, BearSpawn = 9, Mission = 10, Clear = 11, Fail = 12);

/// Runs one level. It sets the level up, owns the cells and the step machine, carries out swaps and shuffles,
/// and ends the level with a win or a loss. Its helpers `hints`, `placer` and `bonusRound` do the rest.
///
/// It talks to the screen only through the interfaces in level_view.h.
class MatchManager : public OptionalSingleton<MatchManager>, public LevelMember {
public:
    MatchManager();
    ~MatchManager() override;

    // Setting a level up (match_setup.cpp).

    void StartGame(int stage);
    /// Starts the current stage again.
    void StartGame();
    void StartGame(const Stage& stage);
    /// Starts the stage's tutorial pages, if any, and then play.
    void TutorialCheck();

    // State and steps (match_manager.cpp).

    /// Runs the step's entry at once. That may switch steps again, so the step can differ after the call.
    void SetStep(StepType type);
    /// Switches to the matching step if it is not the current one. Belts, bears and chameleons that are
    /// moving finish first.
    void EnsureMatching();
    /// Something has changed since the matching step last looked, or is still going to.
    bool IsMatchingDue() const;
    void SetMatchState(MatchState state);

    void SetTouchState(TouchState state) { m_TouchState = state; }

    /// For a long ability: nothing falls and nothing is matched while the hold lives.
    ActivityHold HoldMatching() { return attempt.SpecialEffect.Hold(); }

    bool IsMatchingHeld() const { return !attempt.SpecialEffect.IsIdle(); }

    /// For a booster, from the touch to its last hit. Pieces fall and match as usual, but the move does not
    /// end: no time bomb goes off, no belt moves, and the level is neither won nor lost.
    ActivityHold HoldEndOfMove() { return attempt.boosters.Hold(); }

    bool IsEndOfMoveHeld() const { return !attempt.boosters.IsIdle(); }

    /// Won or failed. A level that is paused, shuffles or waits for more moves still runs.
    bool HasEnded() const;
    /// Whether pieces and tiles take a touch: the board waits for the player, no swap or jump is running, and
    /// the level is not lost.
    bool AcceptsTouch() const;
    /// The board takes touches, and nothing is about to change it or the number of moves.
    bool IsSettled() const;

    /// Null outside the field.
    Board* GetBoard(int x, int y) const;

    void ComboPlus(bool sound);
    void ComboText();
    void AddAppearColor();
    /// Bursts the cells that are marked as matched.
    void MatchBrust(const Cells& cells);

    /// Scores are counted, but this game shows none. A display of them would be fed from here.
    void ScoreTextShow(int /*score*/, const Board* /*board*/, ColorType /*color*/) {}

    void GameClear();
    void StageFailCount(bool isFail);
    void Analytics_GameEnd(bool isClear);
    void EndGame();
    static void GoToEditor();
    void ObjectPool_ItemInit();

    // Swaps (match_swap.cpp).

    /// The player has dragged `touched` onto its neighbour `target`.
    void Switching(Item* touched, Item* target);

    // Shuffles (match_shuffle.cpp).

    /// True when no move is left.
    bool ShufflingCheck() const;
    void Shuffling();

    Hints hints{*this};
    PiecePlacer placer{*this};
    BonusRound bonusRound{*this};

    /// Parent of the cells and of all pieces.
    Ref<SceneObject> GameField;
    Ref<Border> m_Border;
    std::string Board_Prefab;
    int m_DataSet = 0;

    /// In index order.
    Cells m_ListBoard;
    /// The cells where each frame's drop pass starts: the ends of the chains.
    Cells m_ListDropStart;
    /// The cells where pieces enter.
    Cells m_ListDropHead;

    StepType m_StepType = StepType::Wait;
    /// The player has moved, and the once-per-move steps have not run yet.
    bool isItemStep = false;
    MatchState m_MatchState = MatchState::Playing;
    TouchState m_TouchState = TouchState::Switching;
    int m_StageIndex = 0;
    /// The data of the running level; null before the first level starts.
    std::unique_ptr<Stage> m_CSD;

    std::vector<ColorType> m_AppearColor;
    /// When above 0, the last colour is rare: it can be drawn in only this many draws out of ten.
    int m_CrazyColorProb = 0;

    int ComboCnt = 1;
    bool IsShowComboText = false;
    int GameScore = 0;

    /// Rows without any cell, at the top and at the bottom.
    int TopEmptyCnt = 0;
    int BottomEmptyCnt = 0;

    /// Indexed by `HeadStartBoosterType`; read once, when play begins.
    std::array<int, 3> headStartBooster{};

    /// Raised after every accepted swap.
    Event<> SwitchingApply;

private:
    void OnLoaded() override;
    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnLateUpdate() override;

    LevelWin Win() const;
    void ShowFailPopup();
    void LogFaultsOnceSettled();

    void VariableInit();
    void MissionPopupSetting();
    void StageSetting();
    void CrazyLevelSetting();
    void BoardSetting();
    void PanelSetting();
    void ItemSetting();
    void BoardPosionSetting();
    void LogLevelStart();
    Routine RegenMatches();
    bool MatchsCheckAndChange();
    void BeginPlayWhenReady();

    Routine Coroutine_Switching(Item* touched, Item* target);
    void ApplyMove(bool isCombination);

    void start_Shuffling();
    Routine Co_Shuffling();
    bool RecolorUntilMoveExists();
    void FailWithoutMove();

    /// The state of one attempt at a level. It is reset when the level starts.
    struct Attempt {
        /// Which try of this level it is. A win sets the player's own count back before it is reported.
        int turn = 0;
        bool bannerHidden = false;
        bool boardFilled = false;
        bool matchingDue = false;
        bool cleared = false;
        /// The board has been checked for faults since it last moved.
        bool checked = false;
        int ComboCntForBonusTime = 1;
        bool BonusTime10ComboAddBlock = false;
        bool BonusTime20ComboAddBlock = false;
        ActivityCounter SpecialEffect;
        ActivityCounter boosters;
        ActivityCounter swaps;
    };

    Attempt attempt;
    /// Indexed by `StepType`.
    std::vector<std::unique_ptr<BaseStep>> m_DicStep;
    BaseStep* m_Step = nullptr;

    FIELDS(MatchManager, GameField, m_Border, Board_Prefab, m_DataSet);
};

} // namespace plum
