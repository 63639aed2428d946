#include "core/records/timed_period.h"

#include "core/text/date_time.h"

namespace plum {

int TimedPeriod::GetInfinityRemainingTime() {
    if (infinityTime <= 0) {
        return 0;
    }

    const TimeSpan elapsed = DateTimeUtility::GetUtcNow() - DateTimeUtility::Get(lastTimeInfinityAdded);
    const TimeSpan remaining{(infinityTime - elapsed.WholeSeconds()) * kWallTicksPerSecond};
    if (remaining.ticks < 0) {
        infinityTime = -1;
    }
    return remaining.SecondsLeft();
}

void TimedPeriod::AddInfinity(int seconds) {
    if (GetInfinityRemainingTime() > 0) {
        infinityTime += seconds;
        return;
    }

    infinityTime = seconds;
    lastTimeInfinityAdded = DateTimeUtility::GetUtcNow().ToString();
}

} // namespace plum
