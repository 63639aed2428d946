#include "engine/platform/stopwatch.h"

#include <chrono>

namespace plum {

double StopwatchSeconds() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

} // namespace plum
