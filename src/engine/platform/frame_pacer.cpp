#include "engine/platform/frame_pacer.h"

#include "engine/time/clock.h"

namespace plum {

int FramePacer::TakeDueTicks(double now) {
    constexpr double kTick = 1.0 / kTicksPerSecond;
    int ticks = 0;
    for (; nextTick <= now && ticks < kMostTicksAFrame; ++ticks) {
        nextTick += kTick;
    }
    if (nextTick <= now) {
        nextTick = now + kTick;
    }
    return ticks;
}

} // namespace plum
