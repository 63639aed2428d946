/*
 * Answers where things are on the board: which cell, block or chip is at a grid point, and where
 * that point lies in the world. Lookups go through GetSlot, so a hole gives null and the lists
 * leave it out. Grid points are first turned into the space of `slotGroup`, then into the world,
 * and GetSlotAtWorldPoint goes the opposite way.
 */
#include "map3/board/board/board_manager.h"

#include "engine/scene/binding.h"
#include "map3/board/cells/slot.h"
#include "map3/board/level/map_data.h"
#include "map3/play/loop/game_main.h"

namespace plum {

namespace {

/// The column and the row that lie on the origin of the cell group.
constexpr int kMiddleOfGrid = kGridSize / 2;

} // namespace

REGISTER_COMPONENT(BoardManager);

void BoardManager::OnCreate() {
    game = GameMain::Instance();
}

BlockInterface* BoardManager::GetBlock(int x, int y) const {
    const Slot* cell = GetSlot(x, y);
    return cell ? cell->GetBlock() : nullptr;
}

Chip* BoardManager::GetChip(int x, int y) const {
    const Slot* cell = GetSlot(x, y);
    return cell ? cell->GetChip() : nullptr;
}

// The table is searched by each cell's own coordinates, which need not match the place where it is
// entered.
Slot* BoardManager::GetSlotFromSlotPosition(int x, int y) const {
    for (const BoardPosition position : kGridPositions) {
        Slot* cell = GetSlot(position);
        if (cell && cell->x == x && cell->y == y) {
            return cell;
        }
    }
    return nullptr;
}

std::vector<Slot*> BoardManager::AllSlots() const {
    // The list is a copy, so a caller may change the table while going through it.
    std::vector<Slot*> cells;
    cells.reserve(kGridPositions.size());
    for (const BoardPosition position : kGridPositions) {
        if (Slot* cell = GetSlot(position)) {
            cells.push_back(cell);
        }
    }
    return cells;
}

std::vector<Chip*> BoardManager::AllChips() const {
    std::vector<Chip*> chips;
    chips.reserve(kGridPositions.size());
    for (const auto [x, y] : kGridPositions) {
        if (Chip* chip = GetChip(x, y)) {
            chips.push_back(chip);
        }
    }
    return chips;
}

Vec3 BoardManager::GetSlotLocalPosition(int x, int y) {
    // One column right of the middle gives 68, and two columns left of it give -136.
    return Vec3(x - kMiddleOfGrid, y - kMiddleOfGrid, 0) * slotoffset;
}

Vec3 BoardManager::GetSlotPosition(int x, int y) const {
    return ToWorld(GetSlotLocalPosition(x, y));
}

Vec3 BoardManager::ToWorld(Vec3 onBoard) const {
    // Without a group there is no scale or shift to apply, and the point comes back unchanged.
    return slotGroup ? Vec3(slotGroup->LocalToWorld().Point(onBoard), onBoard.z) : onBoard;
}

Vec3 BoardManager::ToBoard(Vec3 world) const {
    return slotGroup ? Vec3(slotGroup->WorldToLocal(world), world.z) : world;
}

Slot* BoardManager::GetSlotAtWorldPoint(Vec2 world) const {
    // Rounding gives each cell the area half a step around its centre: 30 units off is 0.44 and
    // stays in the cell, 40 units is 0.59 and falls in the next. GetSlot then gives null for
    // points off the board.
    const Vec2 inCells = glm::round(Vec2(ToBoard(Vec3(world, 0))) / slotoffset);
    return GetSlot(static_cast<int>(inCells.x) + kMiddleOfGrid, static_cast<int>(inCells.y) + kMiddleOfGrid);
}

Vec2 BoardManager::OffsetTowards(Side side, float distance) {
    return Vec2(Utils::SideOffsetX(side), Utils::SideOffsetY(side)) * distance;
}

float BoardManager::TurnFromTopTo(Side side) {
    switch (side) {
    case Side::Left: return 90;
    case Side::Bottom: return 180;
    case Side::Right: return 270;
    default: return 0;
    }
}

bool BoardManager::IsLastBoard() const {
    // The index counts from 0, so the last of three boards has index 2.
    return CurrentMapIndex + 1 == MapData::Main().SubMapCount();
}

} // namespace plum
