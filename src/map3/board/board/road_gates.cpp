/*
 * Builds the two gates of a road board from the cells its data names, and plays the milk effect on
 * them. Generating clears the earlier gates, places both new ones through one shared helper, and
 * starts the entrance effect as soon as that gate has been made. The exit's effect is left to a
 * separate call, which also takes away the exit's arrow.
 */
#include "map3/board/board/road_gates.h"

#include "map3/board/board/board_manager.h"
#include "map3/board/input/content_assistant.h"

namespace plum {

namespace {

void DestroyGatePart(Ref<SceneObject>& part) {
    if (part) {
        part->Destroy();
    }
    part = nullptr;
}

} // namespace

// Rows are tested before columns, so a corner belongs to the bottom or top edge: (0, 0) gives
// `Bottom`, not `Left`.
Side RoadGates::GetGateDirection(int gateX, int gateY) {
    if (gateY == 0) {
        return Side::Bottom;
    }
    if (gateY == kGridSize - 1) {
        return Side::Top;
    }
    return gateX == 0 ? Side::Left : Side::Right;
}

void RoadGates::GenerateCandlewynGate() {
    MapBoardData& data = *board.boardData;
    if (board.IsLastBoard()) {
        data.gateExitX = data.gateExitY = -1;
    }

    DestroyGatePart(objCandlewynGateEnter);
    DestroyGatePart(objCandlewynGateExit);
    const BoardPosition entrance(data.gateEnterX, data.gateEnterY);
    const BoardPosition exit(data.gateExitX, data.gateExitY);
    // Two equal positions give no gates at all, though the old ones are already gone.
    if (entrance == exit) {
        return;
    }

    objCandlewynGateEnter = MakeGate(entrance);
    StartEffectCandlewynGateFillMilk(true);
    objCandlewynGateExit = MakeGate(exit);
    if (objCandlewynGateExit) {
        objCandlewynGateExitArrow =
            ContentAssistant::GetItem("Eff_straw_arrow2", objCandlewynGateExit, Vec2(0), 180);
    }
}

/// One cell beyond the edge. Null when the position has no cell.
SceneObject* RoadGates::MakeGate(BoardPosition position) const {
    constexpr float arrowOffset = BoardManager::slotoffset;

    if (!board.GetSlot(position)) {
        return nullptr;
    }

    Vec2 place = BoardManager::GetSlotLocalPosition(position.x, position.y);
    float degrees = 0;
    const Side edge = GetGateDirection(position.x, position.y);
    // A cell inside the board comes back as `Right`, and a step from there stays on the grid, so
    // its gate stands in the cell itself, unturned.
    if (!IsOnGrid(position.Step(edge))) {
        place += BoardManager::OffsetTowards(edge, arrowOffset);
        degrees = BoardManager::TurnFromTopTo(edge);
    }
    return ContentAssistant::GetItem("CandlewynGate", board.slotGroup, place, degrees);
}

void RoadGates::StartEffectCandlewynGateFillMilk(bool isEnterGate) {
    if (!isEnterGate) {
        DestroyGatePart(objCandlewynGateExitArrow);
    }
    if (SceneObject* gate = isEnterGate ? objCandlewynGateEnter : objCandlewynGateExit) {
        ContentAssistant::GetItem("Eff_Tamomode_fillmilk", gate, Vec2(0), isEnterGate ? 0 : 180);
    }
}

} // namespace plum
