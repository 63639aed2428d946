/*
 * Turns the wall, drop wall and tunnel data of a level into closed sides of cells and into objects
 * that show them. `GenerateWalls` makes the wall objects but cuts no links for them; that is left
 * to `RefreshWalls`, which has each wall close its sides through `Initialize`. Drop walls are
 * written straight into the cells instead. The cells must exist before any of this runs.
 */
#include "map3/board/cells/wall.h"

#include "engine/base/lists.h"
#include "engine/scene/binding.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/cells/slot.h"

#include <fmt/format.h>

#include <span>

namespace plum {

namespace {

/// The two straight sides that a tunnel closes. All tunnels close the four diagonals too.
std::span<const Side> ClosedSidesOfTunnel(int tunnel) {
    static constexpr Side kClosedSides[][2] = {{Side::Top, Side::Bottom},  {Side::Left, Side::Right},
                                               {Side::Top, Side::Right},   {Side::Top, Side::Left},
                                               {Side::Left, Side::Bottom}, {Side::Right, Side::Bottom}};
    // Tunnel numbers run from 1 to 6, so 3 closes the top and the right. For 0, which means no
    // tunnel, the index is -1 and the result is empty.
    if (!HasIndex(kClosedSides, tunnel - 1)) {
        return {};
    }
    return kClosedSides[tunnel - 1];
}

void MakeWallsOfGrid(BoardManager& board, const CellGrid<bool>& flags, Side side) {
    for (const Slot* cell : board.AllSlots()) {
        // A wall on the outer edge of the grid has no cell beyond it and is not made.
        if (!flags[cell->Position()] || !IsOnGrid(cell->Position().Step(side))) {
            continue;
        }

        if (SceneObject* object = cell->PutOnEdge("Wall", side)) {
            Wall* wall = object->GetComponent<Wall>();
            wall->h = side == Side::Top;
            wall->x = cell->x;
            wall->y = cell->y;
            object->name = fmt::format("Wall{}_{}x{}", wall->h ? 'H' : 'V', cell->x, cell->y);
            board.listWall.emplace_back(wall);
        }
    }
}

void RecordDropWalls(const BoardManager& board, CellGrid<bool>& flags, Side side) {
    for (const BoardPosition position : kGridPositions) {
        Slot* cell = board.GetSlot(position);
        Slot* beyond = board.GetSlot(position.Step(side));
        if (flags[position] && cell && beyond) {
            cell->SetDropWall(side);
            beyond->SetDropWall(Utils::MirrorSide(side));
        } else {
            // The board's data is corrected too: a flag stays set only where both cells exist and
            // have received their drop wall.
            flags[position] = false;
        }
    }
}

} // namespace

REGISTER_COMPONENT(Wall);

void Wall::Initialize(const BoardManager& board) {
    const Side across = h ? Side::Top : Side::Right;
    // Both cells are checked before any side is closed, so a wall that destroys itself leaves no
    // links cut.
    if (!board.GetSlot(x, y) || !board.GetNearSlot(x, y, across)) {
        Owner()->Destroy();
        return;
    }

    const auto close = [&](Side towardsCell, Side sideOfCell) {
        if (Slot* cell = board.GetNearSlot(x, y, towardsCell)) {
            cell->SetWall(sideOfCell);
        }
    };
    board.GetSlot(x, y)->SetWall(across);
    // A horizontal wall above (3, 3) also closes the diagonals from (2, 4) and (4, 4) down to (3,
    // 3). A vertical wall to the right of (3, 3) closes those from (3, 4) and (3, 2) to (4, 3).
    // Neighbours that are missing are passed over.
    if (h) {
        close(Side::TopLeft, Side::BottomRight);
        close(Side::TopRight, Side::BottomLeft);
    } else {
        close(Side::Top, Side::BottomRight);
        close(Side::Bottom, Side::TopRight);
    }
}

void GenerateWalls(BoardManager& board) {
    MapBoardData& data = *board.boardData;

    board.listWall.clear();
    MakeWallsOfGrid(board, data.wallsV, Side::Right);
    MakeWallsOfGrid(board, data.wallsH, Side::Top);
    RecordDropWalls(board, data.dropWallsH, Side::Top);
    RecordDropWalls(board, data.dropWallsV, Side::Right);
}

void DrawTunnels(const BoardManager& board) {
    for (const Slot* cell : board.AllSlots()) {
        for (const Side side : ClosedSidesOfTunnel(board.boardData->tunnel[cell->Position()])) {
            cell->PutOnEdge("TunnelSide", side);
        }
    }
}

void RefreshWalls(const BoardManager& board) {
    for (Slot* cell : board.AllSlots()) {
        const int tunnel = board.boardData->tunnel[cell->Position()];
        if (tunnel == 0) {
            continue;
        }
        for (const Side side : Utils::slantedSides) {
            cell->SetWall(side);
        }
        for (const Side side : ClosedSidesOfTunnel(tunnel)) {
            cell->SetWall(side);
        }
    }

    for (Wall* wall : board.listWall) {
        // `Initialize` may have destroyed a wall in an earlier pass without taking it off the
        // list, so gone and doomed entries must be skipped.
        if (wall && !wall->Owner()->IsDoomed()) {
            wall->Initialize(board);
        }
    }
}

} // namespace plum
