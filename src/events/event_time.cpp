#include "events/event_time.h"

#include "core/platform/remote_config.h"
#include "core/text/date_time.h"

#include <algorithm>

namespace plum::EventTime {

using DateTimeUtility::GetNow;

std::string NewGardenEnd() {
    return GetNow().AddMinutes(GardenRaceRemoteConfigHandler::Instance().garden_race_time_end).ToString();
}

std::string NewGardenCoolDown() {
    return GetNow().AddSeconds(GameRemoteConfigHandler::Instance().delayBetweenGardenGame).ToString();
}

float SecondsUntil(const std::string& time) {
    return static_cast<float>(std::max((DateTimeUtility::Get(time) - GetNow()).TotalSeconds(), 0.0));
}

bool IsCoolDownOver(const std::string& end) {
    const int seconds = GameRemoteConfigHandler::Instance().delayBetweenGardenGame;
    return DateTimeUtility::SecondsOfWait(GetNow(), end, seconds) <= 0;
}

} // namespace plum::EventTime
