#pragma once

namespace plum {

/// Works out how many ticks are due in real time. A slow display gets several ticks a frame, so the game
/// keeps its speed. After a long stall the lost time is dropped, so nothing jumps.
class FramePacer {
public:
    static constexpr int kMostTicksAFrame = 4;

    /// Times are seconds of any steady clock.
    explicit FramePacer(double now) : nextTick(now) {}

    int TakeDueTicks(double now);

    double NextTickTime() const { return nextTick; }

private:
    double nextTick = 0;
};

} // namespace plum
