#pragma once

#include "engine/time/routine.h"
#include "map3/board/level/cell_grid.h"

namespace plum {

class GameMain;

/// The milk of a road level. It flows from the entry gate through every open cell, and frees the friends it
/// passes. When it reaches the exit with no friend left, the level goes on to its next board, if it has one.
class MilkRoad {
public:
    explicit MilkRoad(GameMain& owner) : game(owner) {}

    void Reset();
    /// Runs from the start of a road level until the road of its last board is connected.
    Routine CandlewynRoutine();

    /// The milk has reached the exit and no friend is left. Swaps and boosters are refused meanwhile.
    bool isConnectedCandlewyn = false;
    /// The milk has reached the exit, whether or not friends are left.
    bool isConnectedOnlyCandlewyn = false;

private:
    bool SearchRoad();
    bool CheckCandlewyn(int x, int y);
    bool RemainCheckCandlewyn();
    Routine WaitConnectedCandlewyn();

    GameMain& game;
    /// The cells that this frame's search has visited.
    CellGrid<bool> isChecked;
};

} // namespace plum
