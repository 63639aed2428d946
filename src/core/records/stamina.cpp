#include "core/records/stamina.h"

#include "core/text/date_time.h"

namespace plum {

void Stamina::AddEarned() {
    const DateTime now = DateTimeUtility::GetUtcNow();
    const DateTime start = lastTimeAdded.empty() ? now : DateTimeUtility::Get(lastTimeAdded);

    // Negative if the clock was set back; those lives return when the clock is right again.
    const int64_t earned = (now - start).WholeSeconds() / StaminaFillDuration;
    count = static_cast<int>(std::min<int64_t>(count + earned, MaxStaminaCount));
    if (!IsFull()) {
        lastTimeAdded = start.AddSeconds(static_cast<double>(earned * StaminaFillDuration)).ToString();
    }
}

int Stamina::GetRemainingTime() {
    AddEarned();
    if (IsFull()) {
        return 0;
    }

    const TimeSpan waited = DateTimeUtility::GetUtcNow() - DateTimeUtility::Get(lastTimeAdded);
    return StaminaFillDuration - static_cast<int>(waited.WholeSeconds());
}

bool Stamina::Available() {
    if (GetInfinityRemainingTime() > 0) {
        return true;
    }
    AddEarned();
    return count > 0;
}

void Stamina::Add(int add, bool ignoreInfinity) {
    if (add >= 0) {
        // The count is negative while the clock is set back. Added lives are counted from 0.
        count = std::min(std::max(count, 0) + std::min(add, MaxStaminaCount), MaxStaminaCount);
        return;
    }
    if (!ignoreInfinity && GetInfinityRemainingTime() > 0) {
        return;
    }

    if (count == MaxStaminaCount) {
        lastTimeAdded = DateTimeUtility::GetUtcNow().ToString();
    }
    count = std::max(0, count + add);
}

} // namespace plum
