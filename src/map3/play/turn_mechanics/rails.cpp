#include "engine/tween/tween.h"
#include "map3/board/blocks/block_interface.h"
#include "map3/board/board/board_fixtures.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/cells/slot.h"
#include "map3/board/cells/slot_gravity.h"
#include "map3/board/chips/chip.h"
#include "map3/play/turn_mechanics/board_motion.h"
#include "map3/play/turn_mechanics/turn_mechanics.h"

namespace plum {

namespace {

constexpr float MoveRailAnimationDuration = 0.4f;

/// What a rail carries from one cell to the next. The cells themselves stay.
struct RailCargo {
    explicit RailCargo(const Slot& cell)
        : chip(cell.GetChip()), block(cell.GetBlock()),
          blockPlace(block ? Vec2(block->Owner()->position) : Vec2(0)), gravity(cell.gravity) {}

    Chip* chip;
    BlockInterface* block;
    /// A pastry bag does not stand in the middle of its cell.
    Vec2 blockPlace;
    bool gravity;
};

/// The side from which cargo comes out of a portal. With the pictures from 13 on it appears in the middle.
Side PortalSideOf(const Slot& cell) {
    constexpr int kLastPictureWithEntry = 12;

    const int railImage = cell.Board().boardData->railImage[cell.Position()];
    return railImage <= kLastPictureWithEntry ? RailCourseOf(railImage).from : Side::Null;
}

bool IsRailJump(const Slot& from, const Slot& to) {
    return std::abs(to.x - from.x) + std::abs(to.y - from.y) > 1;
}

void SlideIntoRailCell(SceneObject* object, Vec2 place, const Slot& from, const Slot& to) {
    if (IsRailJump(from, to)) {
        object->SetLocalPosition(place +
                                 BoardManager::OffsetTowards(PortalSideOf(to), BoardManager::slotoffset));
        // It starts beyond the portal, often outside the board, so it grows on its way in.
        TweenScale(object, object->scale, MoveRailAnimationDuration).From(Vec2(0));
    }
    TweenLocalMove(object, place, MoveRailAnimationDuration);
}

void DeliverRailCargo(const RailCargo& cargo, const Slot& from, Slot& to) {
    to.SetBlock(cargo.block);
    to.SetChip(cargo.chip);
    to.gravity = cargo.gravity;

    if (cargo.block) {
        cargo.block->slot = &to;
        SlideIntoRailCell(cargo.block->Owner(), cargo.blockPlace, from, to);
    }
    if (cargo.chip) {
        SlideIntoRailCell(cargo.chip->Owner(), Vec2(0), from, to);
    }
}

void TurnRailLoop(Slot* start) {
    RailCargo cargo(*start);
    Slot* from = start;
    do {
        Slot* to = from->railNextSlot;
        DeliverRailCargo(std::exchange(cargo, RailCargo(*to)), *from, *to);
        from = to;
    } while (from != start);
}

} // namespace

Routine TurnMechanics::DoMoveRailBoard() {
    const BoardManager& board = *game.board;
    if (board.listRailStartSlot.empty()) {
        co_return;
    }

    co_await game.WaitForRest();
    {
        const BoardMotion motion(game, BoardMotion::Drops::Locked);
        for (Slot* start : board.listRailStartSlot) {
            TurnRailLoop(start);
        }
        co_await Seconds(MoveRailAnimationDuration);
        SlotGravity::Reshading();
    }
    co_await game.WaitForRest();
}

} // namespace plum
