#include "tools/benchmarks/frame_meter.h"

#include "engine/base/files.h"
#include "engine/game.h"
#include "engine/graphics/renderer.h"
#include "engine/platform/stopwatch.h"

#include <algorithm>
#include <array>
#include <stdexcept>

namespace plum {

FrameMeter::FrameMeter() : device(PerGame<Renderer>().RequireDevice()) {
    if (!device) {
        throw std::runtime_error("cannot draw");
    }

    device->CountOnly();
    const Vec2 size = Game::Current().ScreenSize();
    screen = std::make_unique<Texture>(*device, size.x, size.y, Texture::Use::Target);
}

FrameMeter::~FrameMeter() = default;

FrameCost FrameMeter::Measure() {
    return Measure([] { Game::Current().Tick(); });
}

FrameCost FrameMeter::Measure(const std::function<void()>& tick) {
    // Frames follow each other faster than in play, so what was left to another thread is given its time
    // here.
    files::FinishAllWriting();

    const int callsBefore = device->DrawCalls();
    const double pixelsBefore = device->PixelsFilled();
    const int flushesBefore = files::FlushesWaitedFor();
    const double screenPixels = screen->Width() * screen->Height();

    const double start = WorkSeconds();
    tick();
    const double ticked = WorkSeconds();
    PerGame<Renderer>().DrawFrame(screen.get(), FrameKind::Moving);
    const double drawn = WorkSeconds();

    return {.logicMilliseconds = 1000 * (ticked - start),
            .milliseconds = 1000 * (drawn - start),
            .drawCalls = device->DrawCalls() - callsBefore,
            .fill = (device->PixelsFilled() - pixelsBefore) / screenPixels,
            .flushes = files::FlushesWaitedFor() - flushesBefore,
            .textureMegabytes = (device->TextureBytes() - sizeof(Pixel) * screenPixels) / (1 << 20)};
}

std::vector<FrameCost> MedianOfThree(const std::function<std::vector<FrameCost>()>& play) {
    const std::array games{play(), play(), play()};
    if (games[1].size() != games[0].size() || games[2].size() != games[0].size()) {
        throw std::runtime_error("the same seed gave different games");
    }

    std::vector<FrameCost> frames = games[0];
    for (size_t index = 0; index < frames.size(); ++index) {
        for (const auto time : {&FrameCost::logicMilliseconds, &FrameCost::milliseconds}) {
            std::array times{games[0][index].*time, games[1][index].*time, games[2][index].*time};
            std::ranges::sort(times);
            frames[index].*time = times[1];
        }
    }
    return frames;
}

} // namespace plum
