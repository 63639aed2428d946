// Moves cells on the board, and moves on from one board of a level to the next.

#include "engine/graphics/camera.h"
#include "engine/tween/tween.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/cells/slot.h"
#include "map3/board/cells/slot_gravity.h"
#include "map3/board/cells/wall.h"
#include "map3/board/level/map_data.h"
#include "map3/play/loop/game_main.h"
#include "map3/play/matching/map_hints.h"

#include <cmath>

namespace plum {

namespace {

/// Moves the board's camera, and the one that draws the flights above it.
void PanBoardCameras(const SceneObject* cells, const Camera* effectCamera, Vec2 offset, float seconds) {
    const Camera* boardCamera = Camera::For(cells);

    if (boardCamera) {
        TweenMoveBy(boardCamera->Owner(), Vec3(offset, 0), seconds);
    }
    if (effectCamera && !(boardCamera && effectCamera->Owner()->IsInside(boardCamera->Owner()))) {
        TweenMoveBy(effectCamera->Owner(), Vec3(offset, 0), seconds);
    }
}

} // namespace

float BoardManager::MoveSlot(int fromX, int fromY, int targetX, int targetY, float movingTime,
                             Ease easeType) {
    Slot* cell = GetSlot(fromX, fromY);
    if (!cell) {
        return movingTime;
    }

    // Each source is emptied before its target is written, so that a move on the spot changes nothing.
    const BoardPosition from(fromX, fromY);
    const BoardPosition target(targetX, targetY);
    const auto carry = [from, target]<class T>(CellGrid<T>& grid) {
        grid[target] = std::exchange(grid[from], T{});
    };
    carry(slots);
    carry(boardData->slots);
    carry(boardData->chips);
    carry(boardData->blocks);
    carry(boardData->tunnel);
    boardData->safeObsSlot[target] = boardData->safeObsSlot[from];
    cell->x = targetX;
    cell->y = targetY;

    const Vec3 place = GetSlotLocalPosition(targetX, targetY);
    const float seconds = movingTime * std::cbrt(glm::distance(cell->Owner()->position, place) / slotoffset);
    cell->SlideTo(place, seconds, easeType);
    return seconds;
}

void BoardManager::RefreshNearSlots() {
    for (Slot* cell : AllSlots()) {
        cell->LinkNearSlots();
    }
    RefreshWalls(*this);
    SlotGravity::Reshading();
}

Routine BoardManager::TweenScaleSlot(Ref<SceneObject> object, Ease easeType) {
    constexpr float kSwollenScale = 1.2f;
    constexpr float kScalingSeconds = 0.24f;
    constexpr float kSwollenSeconds = 0.5f;

    co_await TweenScale(object, kSwollenScale, kScalingSeconds).SetEase(easeType).Finished();
    co_await Seconds(kSwollenSeconds);
    if (object) {
        co_await TweenScale(object, 1, kScalingSeconds).SetEase(easeType).Finished();
    }
}

Routine BoardManager::GoNextMapOrClear() {
    if (++CurrentMapIndex < MapData::Main().SubMapCount()) {
        co_await MoveToNextBoard();
    }
}

Routine BoardManager::MoveToNextBoard() {
    constexpr float kFarewellSeconds = 0.75f;
    constexpr float kPanSeconds = 1;
    constexpr float kBoardDistance = slotoffset * (kGridSize + 1);

    co_await game->WaitForRest();
    game->IsMovingNextMap = true;
    co_await Seconds(kFarewellSeconds);

    // The old board stays in view, frame and all, but is no longer the one that a rebuild takes down.
    for (Slot* cell : AllSlots()) {
        cell->Retire();
    }
    const Ref<SceneObject> oldSlotGroup = std::exchange(slotGroup, nullptr);
    outline.BoardOutlineGroup = nullptr;
    co_await NextFrame();

    game->Hints().SetBestMovesNull();
    const Side exit = RoadGates::GetGateDirection(boardData->gateExitX, boardData->gateExitY);
    ++MapData::Main().currentBoardDataIndex;
    MapData::Main().currentLineDataIndex = 0;
    CreateBoard();

    const Vec2 offset = OffsetTowards(exit, kBoardDistance * kRestScale);
    slotGroup->position = oldSlotGroup->position + Vec3(offset, 0);
    PanBoardCameras(slotGroup, game->GameEffectCamera, offset * Owner()->WorldScale(), kPanSeconds);
    co_await Seconds(kPanSeconds);

    DiscardCells(oldSlotGroup);
    game->IsMovingNextMap = false;
}

} // namespace plum
