#pragma once

#include "core/records/timed_period.h"

namespace plum {

/// The lives. Nothing runs in the background: the refill is worked out from the stamp whenever someone asks
/// for the remaining time.
struct Stamina : TimedPeriod {
    static constexpr int MaxStaminaCount = 5;
    /// Seconds for one life.
    static constexpr int StaminaFillDuration = 1800;

    /// Credits the lives that have come back, and gives the seconds until the next; 0 when full.
    int GetRemainingTime();
    /// A level may be started.
    bool Available();

    bool IsFull() const { return count >= MaxStaminaCount; }

    /// A running unlimited period swallows a loss, unless it is to be ignored.
    void Add(int add, bool ignoreInfinity);
    /// A countdown on the screen has passed zero.
    void OnRemainingTimeZero();

    int count = 0;
    /// The start of the running refill, in universal time.
    std::string lastTimeAdded;

    FIELDS_EXTENDING(Stamina, TimedPeriod, count, lastTimeAdded);
};

} // namespace plum
