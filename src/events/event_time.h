#pragma once

// The clock of the events that go by local time. Times are in their stored form.

#include <string>

namespace plum::EventTime {

/// Never below 0; an empty or unreadable time has none left.
float SecondsUntil(const std::string& time);
/// True also for an empty or unreadable time.
bool HasPassed(const std::string& time);

/// The end of a garden quest or race that starts now.
std::string NewGardenEnd();
/// The earliest start of the next, when one ends now.
std::string NewGardenCoolDown();

} // namespace plum::EventTime
