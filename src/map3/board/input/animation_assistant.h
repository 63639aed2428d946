#pragma once

#include "boards/activity.h"
#include "core/singleton.h"
#include "engine/data/fields.h"
#include "map3/board/level/map_enums.h"

namespace plum {

class Chip;
class Slot;

/// Animates every move of a chip except falling: the swap, with the decision to keep it, undo it or fire a
/// combination; the shake; the teleport.
class AnimationAssistant : public OptionalSingleton<AnimationAssistant> {
public:
    /// Null outside the map scene.
    static AnimationAssistant* Main() { return Instance(); }

    /// The player's swap. It is silently refused while the board is busy or a cell is blocked.
    void SwapTwoItem(Chip* a, Chip* b, Side swapDirection);
    /// Exchanges the cells of two chips at once, unless one is blocked. The chips stay where they are seen.
    static void SwapTwoItemNow(Chip* a, Chip* b);
    static void ShakeChip(Chip* chip);
    /// Shrinks the chip away and lets it grow in the target cell, or where it was if that has filled
    /// meanwhile.
    static void TeleportChip(Chip* chip, Slot* target);

    bool Swaping() const { return !swaps.IsIdle(); }

    /// Keeps every swap, also one that makes no match.
    bool forceSwap = false;
    float swapDuration = 0.2f;

    FIELDS(AnimationAssistant, forceSwap, swapDuration);

private:
    bool MaySwap(const Chip* a, const Chip* b) const;
    Routine Swap(Chip* a, Chip* b, Side swapDirection);
    static Routine Teleport(Chip* chip, Ref<Slot> target);

    ActivityCounter swaps;
};

} // namespace plum
