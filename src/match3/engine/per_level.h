#pragma once

#include "engine/base/per_game.h"

namespace plum {

/// Counts the boards that this game has built; a new one makes all `PerLevel` state start afresh.
struct LevelSerial {
    int value = 0;
};

/// The one `T` of the level scene that is up. What would be static in the board's classes lives here, so a
/// level left in mid-move leaves nothing behind for the next.
template <class T>
T& PerLevel() {
    struct Slot {
        const LevelSerial& current = PerGame<LevelSerial>();
        int serial = current.value;
        T state{};
    };

    Slot& slot = PerGame<Slot>();
    if (slot.serial != slot.current.value) {
        slot.serial = slot.current.value;
        slot.state = T{};
    }
    return slot.state;
}

} // namespace plum
