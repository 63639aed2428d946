#pragma once

namespace plum {

/// A steady clock in seconds, for pacing frames and taking times. The game's rules use `GameClock`.
double StopwatchSeconds();

/// The seconds that this thread has spent working. Other programs on a busy machine do not count.
double WorkSeconds();

} // namespace plum
