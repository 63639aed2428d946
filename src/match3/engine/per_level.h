#pragma once

#include "engine/base/per_game.h"

namespace plum {

/// Counts the boards that this game has built. Each new board resets all `PerLevel` state.
struct LevelSerial {
    int value = 0;
};

/// The one `T` of the current level scene. Use it instead of a static variable, so that a level that is left
/// in the middle of a move leaves no state behind for the next.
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
