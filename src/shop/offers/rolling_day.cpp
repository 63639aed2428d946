#include "shop/offers/rolling_day.h"

#include "core/text/date_time.h"

namespace plum {

int SecondsOfRollingDay(std::string& expiredTime) {
    const DateTime now = DateTimeUtility::GetUtcNow();
    if (const double left = DateTimeUtility::SecondsOfWait(now, expiredTime, kSecondsPerDay); left > 0) {
        return static_cast<int>(left);
    }

    expiredTime = now.AddDays(1).ToString();
    return kSecondsPerDay;
}

} // namespace plum
