#pragma once

#include "engine/scene/component.h"

namespace plum {

class Chip;
class Slot;

/// Hands a resting chip on to the next cell in the drop direction, or else to a diagonal one. It only changes
/// which cell the chip belongs to; the chip travels by itself. While it is disabled the cell keeps its chip.
class SlotGravity : public Component {
public:
    /// Works the board's shade flag out anew. Whoever changes cells or blocks calls it.
    static void Reshading();

    /// True when the chip went straight on.
    bool GravityReaction();

    /// On the same object.
    Slot* slot = nullptr;

private:
    void OnUpdate() override { GravityReaction(); }

    void Slide(Chip* chip) const;
};

} // namespace plum
