/*
 * Moves a resting chip from an unblocked entrance cell to its exit cell once that is empty,
 * leaving a short pause between two sends.
 */
#include "map3/board/cells/slot_teleport.h"

#include "map3/board/board/board_manager.h"
#include "map3/board/cells/slot.h"
#include "map3/board/chips/chip.h"
#include "map3/board/input/animation_assistant.h"
#include "map3/play/loop/game_main.h"

namespace plum {

BoardPosition SlotTeleport::ConvertIDtoPosition(int teleportID) {
    constexpr int kIdsInRow = 12;
    // Id 15 gives x = 14 % 12 = 2 and y = 14 / 12 = 1.
    return {(teleportID - 1) % kIdsInRow, (teleportID - 1) / kIdsInRow};
}

SlotTeleport::SlotTeleport(Slot* entrance, int targetID)
    : slot(entrance), target(entrance->Board().GetSlot(ConvertIDtoPosition(targetID))) {
    if (target) {
        target->teleportTarget = true;
    }
}

void SlotTeleport::OnUpdate() {
    constexpr float kSecondsBetweenSends = 0.15f;

    Chip* chip = slot->GetChip();
    if (!target || target->GetChip() || !chip || !chip->canMove || !chip->IsAtRest() || slot->GetBlock()) {
        return;
    }

    const double now = GameClock().Time();
    if (game->CanIGravity() && now - lastTime >= kSecondsBetweenSends) {
        // Only a real send restarts the wait, so a chip held up by the gravity gate goes as soon
        // as that opens.
        lastTime = now;
        AnimationAssistant::TeleportChip(chip, target);
    }
}

} // namespace plum
