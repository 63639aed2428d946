#pragma once

#include <string>

namespace plum {

/// The whole seconds until a stored universal time. When that has passed it is first moved to 24 hours from
/// now: a countdown that never runs out.
int SecondsOfRollingDay(std::string& expiredTime);

} // namespace plum
