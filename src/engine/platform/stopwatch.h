#pragma once

namespace plum {

/// A steady clock in seconds, for pacing frames and taking times. The game's rules use `GameClock`.
double StopwatchSeconds();

} // namespace plum
