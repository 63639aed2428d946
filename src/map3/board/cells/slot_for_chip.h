#pragma once

#include "engine/scene/component.h"
#include "map3/board/cells/solution.h"
#include "map3/board/level/map_enums.h"

#include <optional>

namespace plum {

class Chip;
class Slot;

/// The holder of a cell's chip. Only `SetChip` keeps `chip` and the chip's `parentSlot` in agreement.
class SlotForChip : public Component {
public:
    Chip* GetChip() const { return chip; }

    /// Takes the chip from its old holder, and unlinks the one that was here. The chip becomes a child of the
    /// cell but stays where it is seen: it falls to its place unless the caller sets its local position.
    void SetChip(Chip* newChip);
    /// The neighbouring cell.
    Slot* operator[](Side side) const;
    /// The lines through this cell, if its chip is part of one. Lines run across walls.
    std::optional<Solution> MatchAnaliz(bool cpuAI = false) const;

    Ref<Chip> chip;
    /// On the same object.
    Slot* slot = nullptr;
};

} // namespace plum
