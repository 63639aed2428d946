#include "map3/play/matching/board_search.h"

#include "map3/board/board/board_manager.h"
#include "map3/board/cells/slot.h"
#include "map3/board/chips/bomb_mix_effect.h"

namespace plum {

namespace {

/// Two neighbouring cells that a drag can join: the left or lower one first.
struct SwapPair {
    Slot* first = nullptr;
    Slot* second = nullptr;
};

ChipType ChipTypeIn(const Slot* cell) {
    const Chip* chip = cell->GetChip();
    return chip ? chip->chipType : ChipType::None;
}

/// All horizontal pairs, then all vertical ones. Tunnels and walls part their cells.
std::vector<SwapPair> FindSwapPairs(const BoardManager& board) {
    const MapBoardData& data = *board.boardData;

    std::vector<SwapPair> pairs;
    pairs.reserve(2 * kGridPositions.size());
    for (const Side side : {Side::Right, Side::Top}) {
        const CellGrid<bool>& walls = side == Side::Right ? data.wallsV : data.wallsH;
        for (const BoardPosition from : kGridPositions) {
            const BoardPosition to = from.Step(side);
            const SwapPair pair{board.GetSlot(from), board.GetSlot(to)};
            if (pair.first && pair.second && data.tunnel[from] == 0 && data.tunnel[to] == 0 && !walls[from]) {
                pairs.push_back(pair);
            }
        }
    }
    return pairs;
}

bool HoldsBlock(const BoardManager& board, const Slot* cell) {
    return board.boardData->blocks[cell->Position()] != IBlockType::None;
}

/// Exchanges two chips for the analysis only: nothing moves, and a second call undoes it.
void AnalizSwap(SwapPair pair) {
    if (pair.first->GetChip() && pair.second->GetChip()) {
        std::swap(pair.first->slotForChip->chip, pair.second->slotForChip->chip);
    }
}

/// Fills in the matches that the swap would make.
void TrySwap(SwapPair pair, MapMove& move, bool cpuAI) {
    AnalizSwap(pair);
    for (const Slot* cell : {pair.first, pair.second}) {
        if (const std::optional<Solution> match = cell->slotForChip->MatchAnaliz(cpuAI)) {
            if (!move.solution || move.potencial < match->potential) {
                move.solution = match;
            }
            move.potencial += match->potential;
        }
    }
    AnalizSwap(pair);
}

/// Calls `visit` for the match at each cell. The search runs in every frame and nearly always finds nothing,
/// so it first looks at the colours alone, and analyses only the cells that lie in three of one colour.
template <class Visit>
void ForEachSolution(const BoardManager& board, Visit visit) {
    const CellGrid<int>& colors = board.boardData->chips;
    CellGrid<bool> isInLine;
    bool hasLine = false;
    for (int x = 0; x < kGridSize; ++x) {
        for (int y = 0; y < kGridSize; ++y) {
            const int color = colors(x, y);

            if (x >= 2 && color == colors(x - 1, y) && color == colors(x - 2, y) && color >= 0) {
                isInLine(x, y) = isInLine(x - 1, y) = isInLine(x - 2, y) = hasLine = true;
            }
            if (y >= 2 && color == colors(x, y - 1) && color == colors(x, y - 2) && color >= 0) {
                isInLine(x, y) = isInLine(x, y - 1) = isInLine(x, y - 2) = hasLine = true;
            }
        }
    }
    if (!hasLine) {
        return;
    }

    for (const BoardPosition position : kGridPositions) {
        const Slot* cell = isInLine[position] ? board.GetSlot(position) : nullptr;
        if (const std::optional<Solution> match =
                cell ? cell->slotForChip->MatchAnaliz(false) : std::nullopt) {
            visit(*match);
        }
    }
}

std::vector<Ref<Slot>> FindCellsWithChips(const BoardManager& board, std::initializer_list<ChipType> types) {
    std::vector<Ref<Slot>> cells;
    for (Slot* cell : board.AllSlots()) {
        const Chip* chip = cell->GetChip();
        // A level can put a special chip under a block that never lets it go, such as a pocket.
        const bool isBuried =
            cell->block && !IsBlockTypeIncludingChip(board.boardData->blocks[cell->Position()]);
        if (chip && !chip->destroying && cell->canBeCrush && !isBuried &&
            std::ranges::count(types, chip->chipType) > 0) {
            cells.emplace_back(cell);
        }
    }
    return cells;
}

} // namespace

std::vector<Solution> FindSolutions(BoardManager& board) {
    std::vector<Solution> solutions;
    ForEachSolution(board, [&solutions](const Solution& match) { solutions.push_back(match); });
    return solutions;
}

std::optional<Solution> FindBestSolution(BoardManager& board) {
    std::optional<Solution> best;
    ForEachSolution(board, [&best](const Solution& match) {
        if (!best || match.potential > best->potential) {
            best = match;
        }
    });
    return best;
}

std::vector<MapMove> FindMoves(BoardManager& board, bool cpuAI) {
    std::vector<MapMove> moves;
    if (!board.IsActiveAndEnabled()) {
        return moves;
    }

    const CellGrid<int>& colors = board.boardData->chips;
    for (const SwapPair pair : FindSwapPairs(board)) {
        if (HoldsBlock(board, pair.first) || HoldsBlock(board, pair.second)) {
            continue;
        }

        const ChipType first = ChipTypeIn(pair.first);
        const ChipType second = ChipTypeIn(pair.second);
        MapMove move{pair.first->x, pair.first->y, pair.second->x, pair.second->y};

        if (BombMixEffect::ContainsPair(first, second)) {
            moves.push_back(move);
        } else if (colors[pair.first->Position()] != colors[pair.second->Position()]) {
            TrySwap(pair, move, cpuAI);

            const bool hasPlainChip = first == ChipType::SimpleChip || second == ChipType::SimpleChip;
            if (move.solution && (move.potencial != 0 || !hasPlainChip)) {
                moves.push_back(move);
            }
        }
    }
    return moves;
}

bool IsCanMixMoves(BoardManager& board) {
    return std::ranges::any_of(FindSwapPairs(board), [&board](SwapPair pair) {
        const BombPair chips{ChipTypeIn(pair.first), ChipTypeIn(pair.second)};

        // Only a candy can be rolled at a block.
        if ((HoldsBlock(board, pair.first) && chips.b != ChipType::CandyChip) ||
            (HoldsBlock(board, pair.second) && chips.a != ChipType::CandyChip)) {
            return false;
        }
        return chips == BombPair{ChipType::CandyChip, ChipType::SimpleChip} ||
               chips == BombPair{ChipType::CandyChip, ChipType::CandyChip} ||
               BombMixEffect::ContainsPair(chips.a, chips.b);
    });
}

bool IsExistCandyChipOrRainbowChip(BoardManager& board) {
    return std::ranges::any_of(board.AllSlots(), [](const Slot* cell) {
        const ChipType type = ChipTypeIn(cell);
        return !cell->block && (type == ChipType::RainbowBomb || type == ChipType::CandyChip);
    });
}

std::vector<Ref<Slot>> FindPlainChipCells(BoardManager& board) {
    return FindCellsWithChips(board, {ChipType::SimpleChip});
}

std::vector<Ref<Slot>> FindSpecialChipCells(BoardManager& board) {
    return FindCellsWithChips(board, {ChipType::SimpleBomb, ChipType::RainbowBomb, ChipType::HBomb,
                                      ChipType::VBomb, ChipType::CandyChip});
}

} // namespace plum
