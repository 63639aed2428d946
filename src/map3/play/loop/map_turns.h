#pragma once

#include "engine/time/routine.h"

namespace plum {

class GameMain;

/// A turn of a map level: what is spent, and in which order the board acts once a swap or a booster has
/// come to rest.
class MapTurns {
public:
    explicit MapTurns(GameMain& owner) : game(owner) {}

    /// A swap begins, whether it will be kept or not.
    void TurnStart();
    /// A swap was kept: spends a move and lets the board act.
    void TurnEnd();
    /// A booster has done its work. It spends no move, and chameleons, bags and slime do not act.
    void TurnEndAfterUsingBooster();
    /// The board's motion before the first move: groups move once and slime breeds. Play is off during
    /// the delay, if there is one.
    Routine FirstDynamicBoard(float delayTime);

private:
    Routine WaitPlayResult();
    Routine WaitPlayResultAfterUsingBooster();
    Routine WaitDynamicBoard(bool firstMove);
    Routine WaitDynamicBoardCommon(bool firstMove);

    GameMain& game;
};

} // namespace plum
