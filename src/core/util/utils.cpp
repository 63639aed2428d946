#include "core/util/utils.h"

#include "engine/time/clock.h"

namespace plum::Utils {

Routine WaitFor(std::function<bool()> condition, float delay) {
    // Counts frames, not seconds, so that rounding errors cannot change when it ends.
    for (int frames = 0; static_cast<float>(frames) / kTicksPerSecond <= delay;) {
        frames = condition() ? frames + 1 : 0;
        co_await NextFrame();
    }
}

} // namespace plum::Utils
