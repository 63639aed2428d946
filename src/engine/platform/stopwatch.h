#pragma once

namespace plum {

/// A steady clock in seconds, for pacing frames and measuring. The game's rules use `GameClock`.
double StopwatchSeconds();

/// The CPU time of this thread, in seconds. Time used by other programs does not count.
double WorkSeconds();

} // namespace plum
