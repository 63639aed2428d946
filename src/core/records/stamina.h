#pragma once

#include "core/records/timed_period.h"

namespace plum {

/// The lives. No timer runs in the background: the refill is computed from `lastTimeAdded` whenever the
/// remaining time is asked for.
struct Stamina : TimedPeriod {
    static constexpr int MaxStaminaCount = 5;
    /// Seconds for one life.
    static constexpr int StaminaFillDuration = 1800;

    /// Adds the lives that have refilled, and returns the seconds until the next one; 0 when full.
    int GetRemainingTime();
    /// Adds the lives that have refilled, and returns whether the player may start a level.
    bool Available();

    bool IsFull() const { return count >= MaxStaminaCount; }

    /// During unlimited lives a negative `add` does nothing, unless `ignoreInfinity` is set.
    void Add(int add, bool ignoreInfinity);
    /// Call it when an on-screen countdown reaches zero.
    void OnRemainingTimeZero();

    int count = 0;
    /// The start of the running refill, in UTC.
    std::string lastTimeAdded;

    FIELDS_EXTENDING(Stamina, TimedPeriod, count, lastTimeAdded);
};

} // namespace plum
