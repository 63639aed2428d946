#pragma once

#include "engine/data/fields.h"

#include <string>

namespace plum {

/// A period of unlimited lives, or of an unlimited head-start booster.
struct TimedPeriod {
    /// Seconds left, or 0 if no period is running. Sets `infinityTime` to -1 once the period is over.
    int GetInfinityRemainingTime();
    /// Starts a period now, or lengthens the running one.
    void AddInfinity(int seconds);

    /// The start, in UTC.
    std::string lastTimeInfinityAdded;
    /// The length in seconds: 0 when none ever ran, -1 once it has run out.
    int infinityTime = 0;

    FIELDS(TimedPeriod, lastTimeInfinityAdded, infinityTime);
};

} // namespace plum
