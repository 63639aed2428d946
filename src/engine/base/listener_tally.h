#pragma once

#include <memory>

namespace plum {

/// Counts the listeners of the running game's events.
namespace ListenerTally {

/// Wraps `call` so that it is counted for as long as it exists.
std::shared_ptr<void> Counted(std::shared_ptr<void> call);
int Count();

} // namespace ListenerTally

} // namespace plum
