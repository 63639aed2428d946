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

/// What a player would gain by each move on the map board as it stands. Only the order of the numbers
/// matters.
class MapWorth {
public:
    MapWorth(const GameMain& game, const BoardManager& runningBoard);

    float OfMove(const MapMove& move) const;

private:
    /// For a hit that brings this kind nearer: more while a goal asks for it.
    float OfTarget(CollectBlockType kind) const;
    float OfBlock(const BlockInterface& block, int color) const;
    float OfFloor(const Slot& cell) const;
    float OfChip(const Chip* chip) const;
    void AddWaysToExits();

    /// Of a blast that reaches the point, which may lie off the board.
    float OfHit(int x, int y) const;
    /// Of a blast on all points that are at most that far from the centre.
    float OfRectangle(BoardPosition centre, int reachX, int reachY) const;
    float OfBlast(const Chip& chip, BoardPosition place) const;
    float OfColor(int color) const;

    float OfMatch(const MapMove& move, const Solution& match) const;
    float OfMatchedCell(const Slot& cell, const Chip& chip, bool spreadsJelly) const;
    float OfSpecialMade(const Solution& match) const;
    float OfCombination(const Chip& first, const Chip& second, BoardPosition place) const;

    const MapGoals& goals;
    const BoardManager& board;
    /// Of emptying each cell, apart from its chip and block.
    CellGrid<float> ground;
};

} // namespace plum
