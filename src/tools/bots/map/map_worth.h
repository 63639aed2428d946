#pragma once

#include "map3/board/level/cell_grid.h"
#include "map3/board/level/map_enums.h"

namespace plum {

class BlockInterface;
class BoardManager;
class Chip;
class GameMain;
class MapGoals;
class Slot;
struct MapMove;
struct Solution;

/// Scores moves on the current map board. The scores are only for comparing moves.
class MapWorth {
public:
    MapWorth(const GameMain& game, const BoardManager& runningBoard);

    float OfMove(const MapMove& move) const;

private:
    /// The worth of a hit on this kind of target; higher while a goal asks for it.
    float OfTarget(CollectBlockType kind) const;
    float OfBlock(const BlockInterface& block, int color) const;
    float OfFloor(const Slot& cell) const;
    float OfChip(const Chip* chip) const;
    void AddWaysToExits();

    /// The worth of a blast on this point, which may be off the board.
    float OfHit(int x, int y) const;
    /// The worth of a blast on all points within this reach of the centre.
    float OfRectangle(BoardPosition centre, int reachX, int reachY) const;
    float OfBlast(const Chip& chip, BoardPosition place) const;
    float OfColor(int color) const;

    float OfMatch(const MapMove& move, const Solution& match) const;
    float OfMatchedCell(const Slot& cell, const Chip& chip, bool spreadsJelly) const;
    float OfSpecialMade(const Solution& match) const;
    float OfCombination(const Chip& first, const Chip& second, BoardPosition place) const;

    const MapGoals& goals;
    const BoardManager& board;
    /// The worth of emptying each cell, not counting its chip and block.
    CellGrid<float> ground;
};

} // namespace plum
