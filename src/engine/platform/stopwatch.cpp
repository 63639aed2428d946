#include "engine/platform/stopwatch.h"

#include <chrono>
#include <ctime>

namespace plum {

double StopwatchSeconds() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

double WorkSeconds() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return std::chrono::duration<double>(std::chrono::seconds(time.tv_sec) +
                                         std::chrono::nanoseconds(time.tv_nsec))
        .count();
}

} // namespace plum
