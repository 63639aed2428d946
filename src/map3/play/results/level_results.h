#pragma once

#include "engine/base/ref.h"
#include "map3/play/loop/game_main.h"

namespace plum {

/// How a map level ends: the win with its records and popups, the loss with its offer to continue, and
/// quitting. A result is decided once, and not at all after the player has left the level.
class LevelResults : public Object {
public:
    explicit LevelResults(GameMain& owner);

    void Reset();

    void ResultGameWin();
    void ResultGameLose(GameFailResultReason reason);
    /// Goes on to the win's popups. The end bonus calls it.
    void OpenClearPopup();

    /// Notes for analytics that the player has come far, once in a player's life.
    static void ReportLevelMilestone();

    /// Bought moves have landed: play and music go on.
    void DoGameContinue();
    /// The same without the music.
    void Continue();

    // For an exit or retry popup. None binds them. They spend no life and record nothing.
    void OnPressButtonExit();
    void OnEventExitYes();
    void OnEventGameRetry();
    /// Stops the level and removes its board.
    void ForceQuitProgress();

    /// The last result was a win.
    bool isWon = false;
    /// A loss by moves waits for the answer to its offer.
    bool waitContinue = false;
    GameFailResultReason failReason = GameFailResultReason::None;

private:
    bool Decide();
    void PopupFiveMoveMore();
    void TakeBoughtMoves(int moves);
    static void GiveUp();

    GameMain& game;
    /// Nothing continues the level: it was won or left, or no shuffle could save it.
    bool isOver = false;
};

} // namespace plum
