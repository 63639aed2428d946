#pragma once

#include <cstddef>

namespace plum {

/// How much of everything the running game holds. Two counts taken at the same place of the game tell a leak.
struct Census {
    static Census Take();

    int objects = 0;
    int components = 0;
    /// Of all events. One whose owner has gone counts until its event lets go of it.
    int listeners = 0;
    int routines = 0;
    int tweens = 0;
    /// In use by the whole process.
    size_t heapBytes = 0;
};

} // namespace plum
