#pragma once

#include "engine/time/routine.h"

namespace plum {

class GameMain;
struct MapDataRotationSlot;

/// What the board does by itself between two moves. `MapTurns` runs these steps one after another.
/// A step takes no time on a board that lacks what it works on.
class TurnMechanics {
public:
    explicit TurnMechanics(GameMain& owner) : game(owner) {}

    void Reset();

    /// Lets full jam bottles throw, and then a digging board scroll.
    Routine DoMatchEndProcess();
    Routine DoChameleonChangeColor();
    /// Turns every rail loop by one cell (rails.cpp).
    Routine DoMoveRailBoard();
    /// Slides the groups in which a cell was crushed this turn; with `firstMove` all of them
    /// (moving_groups.cpp).
    Routine DoMoveBoard(bool firstMove);
    /// The same for the rotating groups (rotating_groups.cpp).
    Routine DoRotationBoard(bool firstMove);
    Routine DoMoveCrow();
    Routine DoShotPastryBag();
    Routine DoBreedingSlime();

    /// Full jam bottles may throw now. Swaps are refused meanwhile.
    bool canBombCandyFactory = false;
    /// No throw of a jam bottle is pending.
    bool completeBombCandyFactory = true;
    /// Chameleons count their change here, and magical crows their attacks, so that the step waits for them.
    int chameleonColorChanged = 0;
    int magicalCrowHitCount = 0;

private:
    Routine DoBombCandyFactory();
    Routine DoRotationBoardEachBoard(MapDataRotationSlot* group);

    GameMain& game;
};

} // namespace plum
