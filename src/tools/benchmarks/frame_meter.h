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

/// Plays and draws frames of the running game, and tells what each cost. The draw calls are made ready but
/// not sent: without a graphics card the driver would fill them on the processor, which no phone does.
class FrameMeter {
public:
    /// Throws when there is nothing to draw with.
    FrameMeter();
    ~FrameMeter();

    FrameCost Measure();
    /// `tick` must take the game one frame on.
    FrameCost Measure(const std::function<void()>& tick);

private:
    Device* device = nullptr;
    std::unique_ptr<Texture> screen;
};

/// Plays the same game three times from a cold start, and gives each frame the middle one of its times: what
/// the game does, loading included, is in all three, and a hiccup of the machine in only one. Throws when the
/// games differ in length.
std::vector<FrameCost> MedianOfThree(const std::function<std::vector<FrameCost>()>& play);

} // namespace plum
