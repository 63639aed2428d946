// Lays what lies under the chips: fall arrows, jelly, milk and trapped figures.

#include "map3/board/board/board_fixtures.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/cells/slot.h"
#include "map3/board/input/content_assistant.h"
#include "map3/play/goals/map_goals.h"
#include "map3/play/loop/game_main.h"

#include <fmt/format.h>

namespace plum {

namespace {

void LayTrappedCharacter(BoardManager& board, BoardPosition anchor, RescueGingerManSize size) {
    MapBoardData& data = *board.boardData;
    const CellArea area{anchor.x, anchor.y, Utils::GetRescueGingerManSizeWidth(size),
                        Utils::GetRescueGingerManSizeHeight(size)};
    if (!area.FitsOnGrid()) {
        return;
    }

    for (const BoardPosition position : area.Positions()) {
        data.rescueGinerManSize[position] = size;
        data.rescueGingerManSubPosX[position] = position.x - anchor.x;
        data.rescueGingerManSubPosY[position] = anchor.y - position.y;
    }

    // The templates stand upright, and are named after their long side and their short one.
    const std::string figureTemplate = fmt::format("Eff_Saveginger_{}{}", std::max(area.width, area.height),
                                                   std::min(area.width, area.height));
    const Vec2 middle = Lerp(BoardManager::GetSlotLocalPosition(area.left, area.top),
                             BoardManager::GetSlotLocalPosition(area.Right(), area.Bottom()), 0.5f);
    if (SceneObject* figure = ContentAssistant::GetItem(figureTemplate, board.rescueGingerManGroup, middle,
                                                        area.height < area.width ? 90 : 0)) {
        figure->name = fmt::format("{}x{}", anchor.x, anchor.y);
        board.ObjRescueGingerMan[anchor] = figure;
    }
}

} // namespace

void DrawFallArrows(const BoardManager& board) {
    const std::vector<Slot*> cells = board.AllSlots();
    if (std::ranges::all_of(cells,
                            [](const Slot* cell) { return cell->dropDirection == DropDirection::Down; })) {
        return;
    }

    for (const Slot* cell : cells) {
        if (cell->GetNearSlotDropDown()) {
            ContentAssistant::GetItem("FallArrow", cell->Owner(), Vec2(0),
                                      BoardManager::TurnFromTopTo(SideOf(cell->dropDirection)));
        }
    }
}

void GenerateJelly(BoardManager& board) {
    board.isFirstJellyComplete = false;
    for (Slot* cell : board.AllSlots()) {
        cell->GenerateJellyLayer();
    }
}

void GenerateJellyFirst(BoardManager& board) {
    bool hasJelly = false;
    for (Slot* cell : board.AllSlots()) {
        if (board.boardData->jellyTile[cell->Position()]) {
            cell->PaintJellyFirst();
            hasJelly = hasJelly || cell->IsPaintedJelly;
        }
    }

    if (!hasJelly) {
        board.isFirstJellyComplete = true;
    }
}

void GenerateEmptyTile(BoardManager& board) {
    if (board.jellyModeTileTestLogicIndex == 0) {
        return;
    }

    for (Slot* cell : board.AllSlots()) {
        cell->GenerateEmptyLayer();
        const IBlockType block = board.boardData->blocks[cell->Position()];
        if (IsCandyFactory(block) || block == IBlockType::PastryBag) {
            cell->EnableEmptyLayer();
        }
    }
}

void GenerateMilkTileFirst(BoardManager& board) {
    int height = 0;
    for (Slot* cell : board.AllSlots()) {
        if (board.boardData->milkTile[cell->Position()]) {
            height = std::max(height, cell->y);
            cell->FillMilkTile();
        }
    }
    board.game->Goals().curOreoMilkHeight = height;
}

void GenerateMilkTileRow(BoardManager& board, int row) {
    for (int x = 0; x < kGridSize; ++x) {
        if (Slot* cell = board.GetSlot(x, row)) {
            cell->FillMilkTile();
        }
    }
}

void GenerateRescueGingerMan(BoardManager& board) {
    board.rescueGingerManGroup = SceneObject::Create("RescueGingerMen", board.slotGroup);

    // A copy, because laying a character writes its size into all its cells.
    const CellGrid<RescueGingerManSize> anchors = board.boardData->rescueGinerManSize;
    for (int y = 0; y < kGridSize; ++y) {
        for (int x = 0; x < kGridSize; ++x) {
            if (anchors(x, y) != RescueGingerManSize::Null) {
                LayTrappedCharacter(board, {x, y}, anchors(x, y));
            }
        }
    }
}

} // namespace plum
