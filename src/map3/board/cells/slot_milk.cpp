// How milk flows into a cell. The level decides which cells to fill, and when.

#include "engine/base/lists.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/cells/slot.h"
#include "map3/play/effects/board_effects.h"
#include "map3/play/loop/game_main.h"

namespace plum {

namespace {

/// The effects are drawn for milk that comes from below, or from the lower right.
float MilkFlowAngle(Side from) {
    switch (from) {
    case Side::Top:
    case Side::TopLeft: return 180;
    case Side::Right:
    case Side::TopRight: return 90;
    case Side::Left:
    case Side::BottomLeft: return -90;
    default: return 0;
    }
}

} // namespace

void Slot::FillMilk() {
    if (IsFilledSweet) {
        return;
    }

    for (const Side side : TakeMilkSides()) {
        StartRoutine(ShowMilkFlow(side));
    }

    // The road calls this in every frame, so the milk does not flow on until the cell is full.
    fillMilkFrameCount = 0;
    if (!milkFlow.IsRunning()) {
        milkFlow = StartRoutine(FlowMilkIn());
        StartRoutine(NoteMilkBegun());
    }
}

void Slot::FillMilkTile() {
    if (MilkLayer) {
        MilkLayer->SetActive(true);
    }
}

bool Slot::CanMilkPassCorner(Side diagonal) const {
    const auto hasBegun = [](const Slot* cell) { return cell && cell->isFillSweet; };
    return hasBegun(Near(Utils::SideVertical(diagonal))) || hasBegun(Near(Utils::SideHorizontal(diagonal)));
}

/// The sides from which milk comes now, and has not come before. A diagonal counts only without a straight
/// one.
std::vector<Side> Slot::TakeMilkSides() {
    std::vector<Side> sides;
    const auto take = [&](Side side) {
        if (!Contains(fillingSide, side)) {
            fillingSide.push_back(side);
            sides.push_back(side);
        }
    };
    const auto isFull = [this](Side side) { return Near(side) && Near(side)->IsFilledSweet; };

    if (x == board->boardData->gateEnterX && y == board->boardData->gateEnterY) {
        take(RoadGates::GetGateDirection(x, y));
    }
    for (const Side side : Utils::straightSides) {
        if (isFull(side)) {
            take(side);
        }
    }
    if (!sides.empty()) {
        return sides;
    }

    for (const Side side : Utils::slantedSides) {
        if (isFull(side) && CanMilkPassCorner(side)) {
            take(side);
        }
    }
    return sides;
}

Routine Slot::ShowMilkFlow(Side from) {
    constexpr float fillingMilkEffectTime = 1.017f;

    const ActivityHold flowing = game->fillingMilkEffectCount.Hold();
    const SpawnStringEffectType type = Utils::IsDiagonalSide(from)
                                           ? SpawnStringEffectType::FillingSweetMilkDiagonal
                                           : SpawnStringEffectType::FillingSweetMilk;
    if (SceneObject* effect = ShowEffect(type, PlaceOf(Owner()), fillingMilkEffectTime)) {
        effect->rotation = MilkFlowAngle(from);
    }
    co_await Seconds(fillingMilkEffectTime);
}

Routine Slot::FlowMilkIn() {
    constexpr float kHalfFullSeconds = 0.12f;

    co_await Seconds(kHalfFullSeconds);
    fillMilkFrameCount = 1;

    co_await Seconds(kHalfFullSeconds);
    fillMilkFrameCount = 1;
    IsFilledSweet = true;
    FillMilkTile();
    if (board->boardData->IsExitPosition(x, y)) {
        board->gates.StartEffectCandlewynGateFillMilk(false);
    }
}

Routine Slot::NoteMilkBegun() {
    co_await EndOfFrame();
    isFillSweet = true;
}

} // namespace plum
