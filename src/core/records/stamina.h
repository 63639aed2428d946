#pragma once

#include "core/records/timed_period.h"

#include <algorithm>

namespace plum {

/// The lives. No timer runs in the background: `AddEarned` works out from `lastTimeAdded` how many have come
/// back.
struct Stamina : TimedPeriod {
    static constexpr int MaxStaminaCount = 5;
    /// Seconds for one life.
    static constexpr int StaminaFillDuration = 1800;

    /// Adds the lives that have come back since the last call. The next two functions do it too.
    void AddEarned();
    /// The seconds until the next life; 0 when full.
    int GetRemainingTime();
    /// Whether the player may start a level.
    bool Available();

    bool IsFull() const { return count >= MaxStaminaCount; }

    /// The lives to show: `count` is negative while the clock is set back.
    int Left() const { return std::max(count, 0); }

    /// During unlimited lives a negative `add` does nothing, unless `ignoreInfinity` is set.
    void Add(int add, bool ignoreInfinity);

    int count = 0;
    /// The start of the running refill, in UTC.
    std::string lastTimeAdded;

    FIELDS_EXTENDING(Stamina, TimedPeriod, count, lastTimeAdded);
};

} // namespace plum
