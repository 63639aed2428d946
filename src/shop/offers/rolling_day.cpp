#include "shop/offers/rolling_day.h"

#include "core/text/date_time.h"

namespace plum {

int SecondsOfRollingDay(std::string& expiredTime) {
    const DateTime now = DateTimeUtility::GetUtcNow();
    if (const DateTime end = DateTimeUtility::Get(expiredTime); end > now) {
        return (end - now).SecondsLeft();
    }

    expiredTime = now.AddDays(1).ToString();
    return kSecondsPerDay;
}

} // namespace plum
