#pragma once

#include <string>

namespace plum {

/// Whole seconds until a stored UTC time. A time that has passed is first moved to 24 hours from now, so the
/// countdown never ends.
int SecondsOfRollingDay(std::string& expiredTime);

} // namespace plum
