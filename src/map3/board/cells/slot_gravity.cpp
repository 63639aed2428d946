#include "map3/board/cells/slot_gravity.h"

#include "engine/base/random.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/cells/slot.h"
#include "map3/board/chips/chip.h"
#include "map3/play/loop/game_main.h"

namespace plum {

namespace {

/// From its bottom up, the column is open and fed all the way to a teleport's exit or to its top.
bool IsColumnUnshaded(const BoardManager& board, int x) {
    for (int y = 0; y < kGridSize; ++y) {
        const Slot* cell = board.slots(x, y);
        if (cell && cell->teleportTarget && !cell->GetBlock()) {
            return true;
        }
        if (!cell || !cell->gravity || !cell->GetNearSlotDropUp() || cell->isPausingGravity) {
            return false;
        }
    }
    return true;
}

bool CanSlideInto(const Slot* cell) {
    return cell && cell->AcceptsSlidingChip();
}

bool IsEmptyCell(const Slot* cell) {
    return cell && !cell->GetChip();
}

} // namespace

REGISTER_COMPONENT(SlotGravity);

void SlotGravity::Reshading() {
    BoardManager* board = BoardManager::Main();
    if (!board || !board->slotGroup) {
        return;
    }

    board->shadow = false;
    for (int x = 0; x < kGridSize && !board->shadow; ++x) {
        board->shadow = !IsColumnUnshaded(*board, x);
    }
}

void SlotGravity::OnUpdate() {
    if (isAsleep) {
        return;
    }

    isAsleep = !IsEmptyCell(slot->GetNearSlotDropDown()) && !IsEmptyCell(slot->GetNearSlotDropDownLeft()) &&
               !IsEmptyCell(slot->GetNearSlotDropDownRight());
    if (!isAsleep) {
        GravityReaction();
    }
}

bool SlotGravity::GravityReaction() {
    Chip* chip = slot->GetChip();
    if (!chip || !chip->canMove || !chip->IsAtRest()) {
        return false;
    }

    // The level's gate is asked last, because on most frames the chip has nowhere to go.
    if (Slot* down = slot->GetNearSlotDropDown(); down && down->AcceptsChip()) {
        if (!game->CanIGravity()) {
            return false;
        }
        down->SetChip(chip);
        return true;
    }

    if (!slot->DropLock) {
        Slide(chip);
    }
    return false;
}

void SlotGravity::Slide(Chip* chip) const {
    Slot* first = slot->GetNearSlotDropDownLeft();
    Slot* second = slot->GetNearSlotDropDownRight();
    if ((!CanSlideInto(first) && !CanSlideInto(second)) || !game->CanIGravity()) {
        return;
    }

    if (RulesRandom().Chance(0.5f)) {
        std::swap(first, second);
    }
    // With both free, the chip passes through the first and ends in the second.
    for (Slot* target : {first, second}) {
        if (CanSlideInto(target)) {
            target->SetChip(chip);
        }
    }
}

} // namespace plum
