#include "events/garden/garden_time.h"

#include "core/date_time.h"
#include "core/remote_config.h"

#include <algorithm>

namespace plum::GardenTime {

using DateTimeUtility::GetNow;

std::string NewEnd() {
    return GetNow().AddMinutes(GardenRaceRemoteConfigHandler::Instance().garden_race_time_end).ToString();
}

std::string NewCoolDown() {
    return GetNow().AddSeconds(GameRemoteConfigHandler::Instance().delayBetweenGardenGame).ToString();
}

float SecondsUntil(const std::string& time) {
    return static_cast<float>(std::max((DateTimeUtility::Get(time) - GetNow()).TotalSeconds(), 0.0));
}

bool HasPassed(const std::string& time) {
    return DateTimeUtility::Get(time) < GetNow();
}

} // namespace plum::GardenTime
