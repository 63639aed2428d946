#pragma once

#include <cstddef>

namespace plum {

/// Counts of what the running game holds. Comparing two counts from the same screen reveals a leak.
struct Census {
    static Census Take();

    int objects = 0;
    int components = 0;
    /// Of all events. A listener whose owner is destroyed is counted until its event removes it.
    int listeners = 0;
    int routines = 0;
    int tweens = 0;
    /// In use by the whole process.
    size_t heapBytes = 0;
};

} // namespace plum
