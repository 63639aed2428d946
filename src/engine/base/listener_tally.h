#pragma once

#include <memory>

namespace plum {

/// Counts the listeners of the running game's events.
namespace ListenerTally {

/// The same call, counted for as long as anybody holds it.
std::shared_ptr<void> Counted(std::shared_ptr<void> call);
int Count();

} // namespace ListenerTally

} // namespace plum
