#pragma once

// The namespace `Utils`. The geometry of the map engine's board is in board_sides.h.

#include "engine/base/random.h"
#include "engine/time/routine.h"

#include <functional>

namespace plum::Utils {

/// Ends once the condition has held, without a break, for longer than `delay` seconds of real time.
Routine WaitFor(std::function<bool()> condition, float delay);

template <class List>
void Shuffle(List& list) {
    RulesRandom().Shuffle(list);
}

} // namespace plum::Utils
