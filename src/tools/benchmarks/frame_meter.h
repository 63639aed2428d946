#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace plum {

class Device;
class Texture;

struct FrameCost {
    /// The processor's time on the main thread, for the tick alone and with the drawing.
    double logicMilliseconds = 0;
    double milliseconds = 0;
    int drawCalls = 0;
    /// The area of all triangles, in screens.
    double fill = 0;
    /// How often the main thread waited for the disk.
    int flushes = 0;
    /// Without the screen itself.
    double textureMegabytes = 0;
};

/// Plays and draws frames of the running game, and measures each. Draw calls are prepared but not sent:
/// without a GPU the driver would draw them on the CPU, which no phone does.
class FrameMeter {
public:
    /// Throws if no renderer can be opened.
    FrameMeter();
    ~FrameMeter();

    FrameCost Measure();
    /// `tick` must advance the game by one frame.
    FrameCost Measure(const std::function<void()>& tick);

private:
    Device* device = nullptr;
    std::unique_ptr<Texture> screen;
};

/// Plays the same game three times from a cold start, and returns each frame's median time. That keeps the
/// game's own work, loading included, and drops noise from the machine. Throws if the games differ in length.
std::vector<FrameCost> MedianOfThree(const std::function<std::vector<FrameCost>()>& play);

} // namespace plum
