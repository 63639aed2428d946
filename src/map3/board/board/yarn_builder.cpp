// Lays the yarn between buttons, and links its nodes.

#include "map3/board/blocks/yarn.h"
#include "map3/board/board/board_fixtures.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/cells/slot.h"
#include "map3/board/input/content_assistant.h"

#include <fmt/format.h>

namespace plum {

namespace {

Yarn* YarnAt(const BoardManager& board, BoardPosition position) {
    return dynamic_cast<Yarn*>(board.GetBlock(position.x, position.y));
}

/// The steps from a button to the next one on that side, over cells marked as yarn; 0 when there is none.
int FindYarnPath(const MapBoardData& data, BoardPosition button, Side side) {
    for (int steps = 1; data.yarn.Get(button.Step(side, steps)); ++steps) {
        if (data.clothButton[button.Step(side, steps)] > 0) {
            return steps;
        }
    }
    return 0;
}

void MakeYarnNode(Slot& cell, int buttonLevel) {
    Yarn* yarn = ContentAssistant::GetItem<Yarn>("Yarn", cell.Owner());
    if (!yarn) {
        return;
    }

    yarn->Owner()->name = fmt::format("Yarn_{}x{}", cell.x, cell.y);
    yarn->blockType = IBlockType::Yarn;
    yarn->slot = &cell;
    yarn->Initialize();
    cell.SetBlock(yarn);
    if (buttonLevel > 0) {
        yarn->CreateClothButton(buttonLevel);
    }
}

/// Lays the halves of the strand that point towards the far button. That button lays the other halves.
void CreateYarnAndClothButton(const BoardManager& board, BoardPosition button, Side side) {
    const int distance = FindYarnPath(*board.boardData, button, side);
    for (int steps = 0; steps < distance; ++steps) {
        const BoardPosition position = button.Step(side, steps);
        if (Slot* cell = board.GetSlot(position); cell && !cell->GetBlock()) {
            MakeYarnNode(*cell, board.boardData->clothButton[position]);
        }
        if (Yarn* yarn = YarnAt(board, position)) {
            yarn->CreateYarn(side);
        }
    }
}

/// Links each node to the next, from a button up to the next button or the end of the yarn.
void LinkYarns(const BoardManager& board, BoardPosition button, Side side) {
    Yarn* node = YarnAt(board, button);
    for (int steps = 1; node; ++steps) {
        Yarn* next = YarnAt(board, button.Step(side, steps));
        if (!next) {
            return;
        }
        node->SetSideYarn(side, next);
        node = next->clothButtonLevel > 0 ? nullptr : next;
    }
}

} // namespace

void SetYarnBlocks(BoardManager& board) {
    const MapBoardData& data = *board.boardData;
    for (const auto step : {CreateYarnAndClothButton, LinkYarns}) {
        for (const BoardPosition position : kGridPositions) {
            if (!data.slots[position] || !data.yarn[position] || data.clothButton[position] <= 0) {
                continue;
            }
            for (const Side side : Utils::straightSides) {
                step(board, position, side);
            }
        }
    }
}

} // namespace plum
