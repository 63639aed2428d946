#pragma once

#include "engine/data/fields.h"

#include <string>

namespace plum {

/// A stretch of unlimited use: of lives, or of a head-start booster.
struct TimedPeriod {
    /// Seconds left, 0 when none runs. Marks a period that has run out.
    int GetInfinityRemainingTime();
    /// Starts a period now, or lengthens the running one.
    void AddInfinity(int seconds);

    /// The start, in universal time.
    std::string lastTimeInfinityAdded;
    /// The length in seconds: 0 when none ever ran, -1 once it has run out.
    int infinityTime = 0;

    FIELDS(TimedPeriod, lastTimeInfinityAdded, infinityTime);
};

} // namespace plum
