#pragma once

#include "match3/engine/cells/board.h"

#include <bitset>

namespace plum {

/// Scores moves on the current board, taking the level's goals into account. Clearing one piece that is not a
/// goal is worth 1.
class BoardWorth {
public:
    explicit BoardWorth(const MatchManager& match);

    /// 0 for a swap that would be undone.
    float OfSwap(Board* first, Board* second) const;
    /// The worth of hitting all cells within `reach` of `center`.
    float OfSquare(const Board* center, int reach) const;

private:
    bool IsWanted(MissionKind kind) const { return wanted[static_cast<size_t>(kind)]; }

    float OfGoal(MissionKind kind) const;
    float OfPiece(const Item* item) const;
    float OfTiles(const Board* cell) const;
    float OfHit(const Board* cell) const;
    float OfNeighbours(const Board* cell) const;
    float OfAbility(ItemType type, const Board* cell) const;
    float OfColor(ColorType color) const;
    float OfMatch(Board* anchor) const;
    float OfCombination(const Board* first, const Board* second) const;
    void MarkWaysOfFood();

    const MatchManager& match;
    /// The goals that are still open, by `MissionKind`.
    std::bitset<64> wanted;
    /// For each cell, what a hit does there besides clearing its piece.
    std::array<float, kCellCount> ground{};
};

} // namespace plum
