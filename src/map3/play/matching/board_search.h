#pragma once

// Searches of the running board. None of them leaves a change behind.

#include "engine/base/ref.h"
#include "map3/play/matching/map_move.h"

#include <vector>

namespace plum {

class BoardManager;
class Slot;

/// Every match on the board, once for each of its cells, column by column from the bottom left.
std::vector<Solution> FindSolutions(BoardManager& board);
/// The match with the highest potential; of equal ones, the first.
std::optional<Solution> FindBestSolution(BoardManager& board);
/// Every swap that makes a match or combines two chips: the horizontal pairs first, then the vertical ones.
std::vector<MapMove> FindMoves(BoardManager& board, bool cpuAI = false);
/// Two neighbours can be combined, or a candy can be rolled at one.
bool IsCanMixMoves(BoardManager& board);
/// In a cell without a block.
bool IsExistCandyChipOrRainbowChip(BoardManager& board);

/// The cells that can be crushed and hold a plain chip which is not being removed.
std::vector<Ref<Slot>> FindPlainChipCells(BoardManager& board);
/// The same for bombs, line bombs, rainbows and candies.
std::vector<Ref<Slot>> FindSpecialChipCells(BoardManager& board);

} // namespace plum
