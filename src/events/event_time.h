#pragma once

// Time helpers for the events that use local time. Times are strings, as in the save file.

#include <string>

namespace plum::EventTime {

/// Never negative; 0 for an empty or unreadable time.
float SecondsUntil(const std::string& time);
/// The end of a garden quest or race that starts now.
std::string NewGardenEnd();
/// The earliest start of the next garden event, if one ends now.
std::string NewGardenCoolDown();
/// True also for an empty or unreadable time, and for one that was set while the clock was ahead.
bool IsCoolDownOver(const std::string& end);

} // namespace plum::EventTime
