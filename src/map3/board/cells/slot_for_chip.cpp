/*
 * Holds the chip of one cell and works out the match that this chip stands in. Setting a chip
 * keeps three things in agreement: the cell's pointer, the chip's `parentSlot` and the number in
 * the board's chip grid. The analysis changes none of them: it measures the runs of the same
 * colour on four sides, joins them into a row and a column, and adds up what they yield.
 */
#include "map3/board/cells/slot_for_chip.h"

#include "map3/board/board/board_manager.h"
#include "map3/board/cells/slot.h"
#include "map3/board/chips/chip.h"

namespace plum {

namespace {

/// The chips of one colour that follow a cell in one direction.
struct ChipRun {
    int length = 0;
    int potential = 0;
};

// Starts one step away from the cell, so its own chip is not counted. It goes by coordinates, not
// by neighbour links, which is why a wall does not break a match.
ChipRun MeasureChipRun(const BoardManager& board, const Slot& from, int stepX, int stepY, int colorId) {
    ChipRun run;
    for (int x = from.x + stepX, y = from.y + stepY;; x += stepX, y += stepY) {
        const Slot* cell = board.GetSlot(x, y);
        const Chip* chip = cell ? cell->GetChip() : nullptr;
        if (!chip || chip->id != colorId || !cell->canBeCrush || !chip->IsMatchable()) {
            return run;
        }
        ++run.length;
        run.potential += chip->GetPotential();
    }
}

/// Adds a line with that many chips besides the analysed one.
void CountMatchLine(Solution& solution, int others, int potential) {
    solution.count += others;
    solution.potential += potential;
    // The analysed chip is not among `others`, so 3 stands for a line of four, and 4 or more for
    // five and up.
    solution.itemBlock41Count += others == 3 ? 1 : 0;
    solution.itemBlock51Count += others >= 4 ? 1 : 0;
}

void WeighFloorsForComputer(const BoardManager& board, Solution& solution) {
    for (const auto [x, y] : solution.Cells()) {
        if (board.GetSlot(x, y)->IsExistRockCandy()) {
            ++solution.aiBackStoneCount;
            // Each cell falls under one of the two counts, and a ginger man is counted only where
            // no rock candy lies.
            continue;
        }
        ++solution.aiBackStoneNullCount;
        if (board.boardData->rescueGinerManSize(x, y) != RescueGingerManSize::Null) {
            ++solution.aiBackStoneIncludeRescueGingerManCount;
        }
    }
}

} // namespace

REGISTER_COMPONENT(SlotForChip);

void SlotForChip::SetChip(Chip* newChip) {
    /// The chip grid shows a bring-down piece under this number, although it is also the id of yellow.
    constexpr int kBringDownValue = 2;

    if (!newChip) {
        return;
    }

    // The old chip forgets this cell first. In a swap, A takes b and B is emptied; when B then
    // takes a, that chip has no previous cell, so A keeps b. Setting the same chip again does not
    // empty the cell either.
    if (chip) {
        chip->parentSlot = nullptr;
    }
    chip = newChip;
    slot->Adopt(newChip->Owner());

    if (SlotForChip* previous = newChip->parentSlot;
        previous && previous != this && previous->chip == newChip) {
        previous->slot->SetChip(nullptr);
    }
    newChip->parentSlot = this;
    slot->Board().boardData->chips[slot->Position()] =
        newChip->chipType == ChipType::BringDown ? kBringDownValue : newChip->id;
}

Slot* SlotForChip::operator[](Side side) const {
    return slot->Near(side);
}

std::optional<Solution> SlotForChip::MatchAnaliz(bool cpuAI) const {
    const Chip* own = chip;
    if (!own || own->isMuteki || !own->IsMatchable()) {
        return std::nullopt;
    }

    const BoardManager& board = slot->Board();
    const ChipRun right = MeasureChipRun(board, *slot, 1, 0, own->id);
    const ChipRun left = MeasureChipRun(board, *slot, -1, 0, own->id);
    const ChipRun up = MeasureChipRun(board, *slot, 0, 1, own->id);
    const ChipRun down = MeasureChipRun(board, *slot, 0, -1, own->id);
    const int inRow = right.length + left.length;
    const int inColumn = up.length + down.length;
    // One neighbour on the right and one on the left make a row of three; one on the right and one
    // above make nothing.
    if (inRow < 2 && inColumn < 2) {
        return std::nullopt;
    }

    Solution solution{.x = slot->x,
                      .y = slot->y,
                      .color = own->id,
                      .h = inRow >= 2,
                      .v = inColumn >= 2,
                      .posH = right.length,
                      .negH = left.length,
                      .posV = up.length,
                      .negV = down.length,
                      .count = 1,
                      .potential = own->GetPotential()};
    // A direction counts only with two others in it. Two in the row and one in the column give a
    // count of 3, while two in both give 1 + 2 + 2 = 5. The run lengths are stored either way.
    if (solution.h) {
        CountMatchLine(solution, inRow, right.potential + left.potential);
    }
    if (solution.v) {
        CountMatchLine(solution, inColumn, up.potential + down.potential);
    }
    solution.itemBlock33Count = solution.h && solution.v ? 1 : 0;

    if (cpuAI) {
        WeighFloorsForComputer(board, solution);
    }
    return solution;
}

} // namespace plum
