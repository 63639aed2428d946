/*
 * Runs the stun, waking and death of a creature as timed effects that replace its own picture. The
 * flags `isCrushed` and `looksStunned` change before a pose starts, and `ShowState` reads them
 * when it ends.
 */
#include "map3/board/blocks/creature.h"

#include "map3/board/cells/slot.h"
#include "map3/board/input/content_assistant.h"
#include "map3/play/effects/board_effects.h"

#include <fmt/format.h>

namespace plum {

void Creature::CrushByBooster(BoosterType booster) {
    // The exchange lets only the first hammer hit start `Die`.
    if (booster == BoosterType::Hammer && !std::exchange(isCrushed, true)) {
        StartRoutine(Die());
    }
}

ChipCover& Creature::CoverChip(Slot& cell, std::string_view templateName, std::string_view name) {
    ChipCover& cover = *ContentAssistant::GetItem<ChipCover>(templateName, cell.Owner());
    // For the cell at 3, 4 the name ends in `_3x4`.
    cover.Owner()->name = fmt::format("{}_{}x{}", name, cell.x, cell.y);
    cover.slot = &cell;
    cover.Initialize();
    cell.SetBlock(&cover);
    return cover;
}

Routine Creature::Die() {
    co_await WakeUp();
    OnKilled();
    co_await Perform(poses.deathStart);
}

Routine Creature::FallStunned() {
    if (!std::exchange(looksStunned, true)) {
        co_await Perform(poses.stunStart);
    }
}

Routine Creature::WakeUp() {
    if (std::exchange(looksStunned, false)) {
        co_await Perform(poses.stunEnd);
    }
}

Routine Creature::Perform(Pose pose) {
    const int thisPose = ++poseCount;
    ShowInItsPlace(pose.effect);
    co_await Seconds(pose.seconds);

    // If pose 2 starts during pose 1, the count is 2 when pose 1 ends, so it leaves the picture
    // alone.
    if (thisPose == poseCount) {
        ShowState();
    }
}

void Creature::ShowState() {
    if (isCrushed || looksStunned) {
        ShowInItsPlace(isCrushed ? poses.deathLoop : poses.stunLoop);
    } else {
        RemoveEffect(standIn);
        ShowPictures(true);
    }
}

void Creature::ShowInItsPlace(SpawnStringEffectType effect) {
    RemoveEffect(standIn);
    standIn = AttachEffect(effect, Owner());
    // If no effect could be attached, the creature's own picture stays visible.
    ShowPictures(!standIn);
}

} // namespace plum
