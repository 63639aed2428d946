/*
 * Lists the cells of an area, resets cell groups for play, and places and writes the slots that
 * slide or turn.
 */
#include "map3/board/level/cell_groups.h"

#include "engine/scene/prefab_pool.h"

#include <fmt/format.h>

namespace plum {

std::vector<BoardPosition> CellArea::Positions() const {
    std::vector<BoardPosition> positions;
    for (int x = left; x <= Right(); ++x) {
        for (int y = top; y >= Bottom(); --y) {
            positions.emplace_back(x, y);
        }
    }
    return positions;
}

void CellGroup::InitForGamePlay() {
    isTrigger = false;
    ClearEffects();
}

void CellGroup::ClearEffects() {
    for (SceneObject* bar : listEffects) {
        // A bar without a home pool is not restored, but it still leaves the list below.
        if (PrefabPool* pool = PrefabPool::HomeOf(bar)) {
            pool->Restore(bar);
        }
    }
    listEffects.clear();
}

void MapDataMovingSlot::InitForGamePlay() {
    isMoveReverse = false;
    CellGroup::InitForGamePlay();
}

std::string MapDataMovingSlot::GetJsonFormat() const {
    return fmt::format("{}{}{}{}:{}{}", startX, startY, targetX, targetY, width, height);
}

CellArea MapDataRotationSlot::Area() const {
    const int half = size / 2;
    // Size 3 about (4, 4) covers rows 3 to 5. Size 2 with `isGrid` has its top at 4 + 1 - 1 = 4
    // and covers columns and rows 3 to 4.
    return {.left = centerX - half, .top = centerY + half - (isGrid ? 1 : 0), .width = size, .height = size};
}

std::string MapDataRotationSlot::GetJsonFormat() const {
    return fmt::format("{}{}:{}{}", centerX, centerY, size, isClockwork ? 'C' : 'R');
}

} // namespace plum
