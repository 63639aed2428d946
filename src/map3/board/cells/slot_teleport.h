#pragma once

#include "engine/scene/component.h"
#include "map3/board/level/cell_grid.h"
#include "map3/play/loop/map_member.h"

namespace plum {

class Slot;

/// Sends a chip that rests in its cell to an exit cell, when that is free. No level text makes one.
class SlotTeleport : public Component, protected MapMember {
public:
    /// Ids count from 1, twelve to a row.
    static BoardPosition ConvertIDtoPosition(int teleportID);

    /// Marks the exit cell, so all cells must have been laid. An id without a cell never sends.
    SlotTeleport(Slot* entrance, int targetID);

private:
    void OnUpdate() override;

    /// On the same object.
    Slot* slot;
    Ref<Slot> target;
    double lastTime = -10;
};

} // namespace plum
