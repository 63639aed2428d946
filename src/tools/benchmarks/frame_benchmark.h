#pragma once

#include "tools/benchmarks/benchmark.h"

namespace plum {

/// Plays and draws the running game's scene, and compares a frame with a bare loop of the same draw calls.
Figure MeasureFrame();

} // namespace plum
