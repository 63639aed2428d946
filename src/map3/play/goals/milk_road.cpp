/*
 * Spreads milk over the cells of a road level and moves on to the next board once the road is
 * complete. Each frame CandlewynRoutine() searches from the gate until exit and friends are done,
 * and also lets milk seep into neighbouring cells. When the turn has ended too, it waits for the
 * board to settle, changes the board and resets the flags, which starts the search again.
 */
#include "map3/play/goals/milk_road.h"

#include "map3/board/blocks/block_interface.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/cells/slot.h"
#include "map3/play/loop/game_main.h"
#include "map3/play/turn_mechanics/turn_mechanics.h"

namespace plum {

namespace {

constexpr float kFirstMilkDelay = 0.6f;

bool TakesRoadMilk(const Slot* cell) {
    return cell && !cell->IsExistRockCandy() && !cell->isRailRoad;
}

/// The neighbour with which a cell may share milk: none behind a wall, nor past a dry corner.
Slot* MilkNeighbour(const Slot& cell, Side side) {
    return Utils::IsDiagonalSide(side) && !cell.CanMilkPassCorner(side) ? nullptr : cell[side];
}

template <class Sides>
bool WaitsForMilk(const Slot* cell, const Sides& sides) {
    return TakesRoadMilk(cell) && !cell->IsFilledSweet && std::ranges::any_of(sides, [cell](Side side) {
               const Slot* neighbour = MilkNeighbour(*cell, side);
               return neighbour && neighbour->IsFilledSweet;
           });
}

/// Lets the milk flow into the cells next to it. True when it has stopped spreading.
bool CheckRemainSlotHaveToFillMilk(const BoardManager& board) {
    // Cells are filled through corners too, but the test below looks at straight sides only. A
    // cell that touches milk just at a corner therefore does not hold up the change of board.
    for (const BoardPosition position : kGridPositions) {
        if (Slot* cell = board.GetSlot(position); WaitsForMilk(cell, Utils::allSides)) {
            cell->FillMilk();
        }
    }
    return std::ranges::none_of(kGridPositions, [&board](BoardPosition position) {
        return WaitsForMilk(board.GetSlot(position), Utils::straightSides);
    });
}

} // namespace

void MilkRoad::Reset() {
    isConnectedCandlewyn = isConnectedOnlyCandlewyn = false;
}

Routine MilkRoad::CandlewynRoutine() {
    BoardManager& board = *game.board;
    co_await Seconds(kFirstMilkDelay);

    while (true) {
        if (isConnectedCandlewyn && game.isTurnResultEnd) {
            // Read before the wait, because the wait ends by moving on to the next board, which
            // could change the answer.
            const bool isLastBoard = board.IsLastBoard();
            co_await WaitConnectedCandlewyn();
            if (isLastBoard) {
                co_return;
            }
        }

        if (!isConnectedCandlewyn) {
            isConnectedCandlewyn = SearchRoad();
        }
        CheckRemainSlotHaveToFillMilk(board);
        co_await NextFrame();
    }
}

Routine MilkRoad::WaitConnectedCandlewyn() {
    co_await game.WaitForRest();
    co_await Until([this] {
        // The main loop is suspended during this wait, so this condition also keeps the milk
        // flowing. It stands first so that it runs on every check, even while pieces are still
        // flying.
        return CheckRemainSlotHaveToFillMilk(*game.board) && game.IsCompletedThrowCollectItem() &&
               game.Mechanics().completeBombCandyFactory;
    });

    co_await game.board->GoNextMapOrClear();
    // Cleared only after the change of board, so swaps and boosters stay refused until then.
    Reset();
}

bool MilkRoad::SearchRoad() {
    const MapBoardData& data = *game.board->boardData;

    isChecked = {};
    // The second search runs only if the one from the gate fails. Both share `isChecked`, so it
    // skips the cells already visited.
    return game.isPlaying && (CheckCandlewyn(data.gateEnterX, data.gateEnterY) || RemainCheckCandlewyn());
}

/// Fills the cell and searches on from it, depth first. True when the exit is reached and no friend is left.
bool MilkRoad::CheckCandlewyn(int x, int y) {
    const BoardManager& board = *game.board;

    Slot* cell = board.GetSlot(x, y);
    if (!TakesRoadMilk(cell)) {
        return false;
    }

    // Marked before going on to the neighbours; otherwise two adjacent cells would call each other
    // without end.
    isChecked(x, y) = true;
    cell->FillMilk();
    if (BlockInterface* block = cell->GetBlock()) {
        block->Rescue();
    }

    if (cell->IsEnableContinuousDiagonalFill()) {
        for (const Side side : Utils::allSides) {
            const BoardPosition next = cell->Position().Step(side);
            if (MilkNeighbour(*cell, side) && !isChecked.Get(next) && CheckCandlewyn(next.x, next.y)) {
                return true;
            }
        }
    }

    // Tested after the neighbours, so friends beyond the exit cell are passed before the count is
    // read. If another branch frees the last friend later, the search of a following frame can
    // still succeed.
    if (!board.boardData->IsExitPosition(x, y)) {
        return false;
    }
    isConnectedOnlyCandlewyn = true;
    return board.remainRescueFriendInBoard == 0;
}

/// Milk that a moving group has carried away from the gate flows on too.
bool MilkRoad::RemainCheckCandlewyn() {
    const BoardManager& board = *game.board;

    return std::ranges::any_of(kGridPositions, [&](BoardPosition position) {
        const Slot* cell = board.GetSlot(position);
        return !isChecked[position] && cell && cell->IsFilledSweet && CheckCandlewyn(position.x, position.y);
    });
}

} // namespace plum
