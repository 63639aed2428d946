#pragma once

// The clock that the garden quest and the garden race share. Times are local, in their stored form.

#include <string>

namespace plum::GardenTime {

/// The end of an event that starts now.
std::string NewEnd();
/// The earliest start of the next event, when one ends now.
std::string NewCoolDown();
/// Never below 0; an empty or unreadable time has none left.
float SecondsUntil(const std::string& time);
/// True also for an empty or unreadable time.
bool HasPassed(const std::string& time);

} // namespace plum::GardenTime
