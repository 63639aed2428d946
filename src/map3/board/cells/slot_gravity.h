#pragma once

#include "engine/scene/component.h"
#include "map3/play/loop/map_member.h"

namespace plum {

class Chip;
class Slot;

/// Hands a resting chip on to the next cell in the drop direction, or else to a diagonal one. It only changes
/// which cell the chip belongs to; the chip travels by itself. While it is disabled the cell keeps its chip.
class SlotGravity : public Component, protected MapMember {
public:
    /// Updates `BoardManager::shadow`. Call it after changing cells or blocks.
    static void Reshading();

    /// True when the chip went straight on.
    bool GravityReaction();

    /// Must be called when a neighbour loses its chip, or the cell gets other neighbours.
    void Wake() { isAsleep = false; }

    /// On the same object.
    Slot* slot = nullptr;

private:
    void OnUpdate() override;

    void Slide(Chip* chip) const;

    /// All cells that a chip could go to hold a chip. Most cells are in this state, and skip their step.
    bool isAsleep = false;
};

} // namespace plum
