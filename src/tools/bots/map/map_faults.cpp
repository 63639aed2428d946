/*
 * Compares what the map board stores in more than one place: the cells, their chips and blocks,
 * and the grids in `boardData`. `FindMapFaults` walks the grid cell by cell, then goes from the
 * chips back to their cells, and last compares the goal counters. Each broken rule adds one line
 * and the checks go on, so one cause may show up as several lines. The rules hold for a board at
 * rest; during a move, many of them are broken for a while.
 */
#include "tools/bots/map/map_faults.h"

#include "map3/board/blocks/block_interface.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/cells/slot.h"
#include "map3/board/cells/slot_gravity.h"
#include "map3/board/chips/chip.h"
#include "map3/play/goals/map_goals.h"
#include "map3/play/loop/game_main.h"

namespace plum {

namespace {

/// The chip grid's value for a bring-down piece, which has no colour.
constexpr int kBringDownInChipGrid = 2;

/// Collects the invariants that are broken at one cell.
struct CellCheck {
    void Expect(bool holds, std::string_view fault) const {
        if (!holds) {
            faults.push_back(fmt::format("{},{}: {}", position.x, position.y, fault));
        }
    }

    BoardPosition position;
    std::vector<std::string>& faults;
};

void CheckMapCell(const Slot& cell, const CellCheck& check) {
    const auto [x, y] = check.position;
    // Both positions are relative to the same parent, and the small tolerance below allows for
    // rounding.
    const Vec2 offset = Vec2(cell.Owner()->position) - Vec2(BoardManager::GetSlotLocalPosition(x, y));

    check.Expect(cell.Position() == check.position, "the cell has other coordinates");
    check.Expect(glm::length(offset) < 0.01f, "the cell stands beside the grid");
    // A missing neighbour is fine, as at the edge. A linked one must be exactly one step away: to
    // the right of 3,4 that is 4,4.
    for (const Side side : Utils::allSides) {
        const Slot* near = cell.Near(side);
        check.Expect(!near || near->Position() == check.position.Step(side), "it is linked to a far cell");
    }
}

void CheckMapChip(const Slot& cell, const MapBoardData& data, const CellCheck& check) {
    const Chip* chip = cell.GetChip();
    if (!chip) {
        return;
    }

    // The grid holds the colour's `id` for other chips, so a bring-down piece needs its fixed
    // value here.
    const int gridValue = chip->chipType == ChipType::BringDown ? kBringDownInChipGrid : chip->id;
    check.Expect(chip->Cell() == &cell, "the chip names another cell");
    check.Expect(chip->Owner()->Parent() == cell.Owner(), "the chip is no child of its cell");
    check.Expect(chip->IsActiveAndEnabled(), "the chip is back in its pool");
    check.Expect(chip->chipType != ChipType::None, "a combination is left over");
    check.Expect(chip->IsAtRest(), "the chip is not in the middle of its cell");
    check.Expect(!chip->destroying && !chip->isCombineBomb, "the chip is half removed");
    check.Expect(!chip->isLockOnCrowMove, "a crow still holds the chip");
    check.Expect(data.chips[check.position] == gridValue, "the chip grid disagrees");
}

void CheckMapBlock(const Slot& cell, const MapBoardData& data, const CellCheck& check) {
    const BlockInterface* block = cell.block;
    const bool isCover = block && IsBlockTypeIncludingChip(block->blockType);
    const bool isInGrid = data.blocks[check.position] != IBlockType::None;

    // Three states are valid. Without a block, `gravity` is set and the fall step is on; under a
    // solid block, `gravity` is clear but the step stays on; under a block that includes a chip,
    // both are off.
    check.Expect(cell.gravity == !block, "the gravity flag disagrees with the block");
    check.Expect(cell.slotGravity->IsEnabled() == !isCover, "the fall step disagrees with the block");
    if (!block) {
        check.Expect(!isInGrid, "the block grid keeps a block that is gone");
        return;
    }

    check.Expect(block->slot.Get() == &cell, "the block names another cell");
    // `MapWatch` lets the board wait with a `destroying` block only if it is a pastry bag, so this
    // exception matters for that type.
    check.Expect(isInGrid || block->destroying, "the block grid lacks the block");
    check.Expect(isCover || !cell.GetChip(), "a chip lies under a solid block");
}

} // namespace

std::vector<std::string> FindMapFaults(const GameMain& game, const BoardManager& board) {
    std::vector<std::string> faults;
    for (const BoardPosition position : kGridPositions) {
        const CellCheck check{position, faults};
        const Slot* cell = board.GetSlot(position);
        // A null cell is right where the `slots` grid has none.
        check.Expect(cell || !board.boardData->slots[position], "the cell is missing from the table");
        if (cell) {
            CheckMapCell(*cell, check);
            CheckMapChip(*cell, *board.boardData, check);
            CheckMapBlock(*cell, *board.boardData, check);
        }
    }

    // The checks above start from the cells, so they cannot see a chip that no cell points to.
    // This one starts from the chips and skips the inactive ones, which are in the pool.
    for (const Chip* chip : board.slotGroup->GetComponentsInChildren<Chip>()) {
        if (chip->IsActiveAndEnabled() && (!chip->Cell() || chip->Cell()->GetChip() != chip)) {
            faults.push_back(fmt::format("no cell holds {}", chip->Owner()->name));
        }
    }

    const MapGoals& goals = game.Goals();
    for (const CollectBlockType kind : EnumValues<CollectBlockType>()) {
        // `Null` and `Max` only mark the ends of the range, and the two other kinds are left out
        // of the comparison.
        const bool isReserved = kind > CollectBlockType::Null && kind < CollectBlockType::Max &&
                                kind != CollectBlockType::Jelly && kind != CollectBlockType::CandlewynConnect;
        // Reserving lowers one number and counting the other, so counting must not get ahead. 3
        // remaining with 3 unreserved is fine, but 3 remaining with 4 unreserved is a fault.
        if (isReserved && goals.Remaining(kind) < goals.Unreserved(kind)) {
            faults.push_back(fmt::format("more of {} was counted than reserved", EnumName(kind)));
        }
    }

    if (!game.CanISpewCandyFactory()) {
        faults.push_back("a jam bottle is still throwing");
    }
    return faults;
}

} // namespace plum
