// What drawing a busy scene costs beyond the draw calls themselves.

#include "tools/benchmarks/frame_benchmark.h"

#include "engine/game.h"
#include "engine/graphics/renderer.h"
#include "engine/scene/prefab.h"

namespace plum {
namespace {

constexpr int kSprites = 400;
constexpr int kLabels = 40;
constexpr int kWarmUpFrames = 90;
constexpr int kRounds = 101;

constexpr double kMostOverhead = 1.3;
constexpr int kMostDrawCalls = 150;

/// Labels lie scattered among the sprites, which is the worst case for batching.
bool BuildScene() {
    const SceneObject* root = Instantiate("benchmark/frame");
    if (!root) {
        return false;
    }
    for (const auto& [sample, count] : {std::pair("Sprite", kSprites), std::pair("Label", kLabels)}) {
        for (int copy = 0; copy < count; ++copy) {
            Random& random = LooksRandom();
            Clone(root->Find(sample))->position =
                Vec3{random.Range(-5.0f, 5.0f), random.Range(-9.0f, 9.0f), random.Value()};
        }
    }
    return true;
}

} // namespace

BENCHMARK(frame) {
    const ScratchGame game;
    return BuildScene() ? MeasureFrame() : Figure{"cannot draw"};
}

Figure MeasureFrame() {
    Game* game = &Game::Current();
    Renderer& renderer = PerGame<Renderer>();
    Device* device = renderer.RequireDevice();
    if (!device) {
        return {"cannot draw"};
    }

    Texture screen(*device, game->ScreenSize().x, game->ScreenSize().y, Texture::Use::Target);
    for (int frame = 0; frame < kWarmUpFrames; ++frame) {
        game->Tick();
    }
    // The first frame also prepares textures, with draw calls that are no part of any later one.
    renderer.DrawFrame(&screen);

    std::vector<DrawCall> calls;
    device->RecordInto(&calls);
    renderer.DrawFrame(&screen);
    device->RecordInto(nullptr);

    // Reading a pixel back waits until the card has really drawn the frame.
    const auto secondsOf = [&](const auto& draw) {
        const double start = StopwatchSeconds();
        draw();
        device->Read({0, 0, 1, 1});
        return StopwatchSeconds() - start;
    };
    const auto wholeFrame = [&] {
        game->Tick();
        renderer.DrawFrame(&screen);
    };
    const auto bareLoop = [&] {
        device->Clear({0, 0, 0, 255});
        for (const DrawCall& call : calls) {
            device->Submit(call);
        }
    };

    // The two take turns and the median counts, so that other work on the machine favours neither.
    std::vector<double> ratios;
    for (int round = 0; round < kRounds; ++round) {
        const double whole = secondsOf(wholeFrame);
        ratios.push_back(whole / secondsOf(bareLoop));
    }
    std::ranges::sort(ratios);
    const double ratio = ratios[kRounds / 2];
    const int drawCalls = renderer.DrawCallsOfLastFrame();
    return {fmt::format("{:.2f} x bare loop, {} draw calls", ratio, drawCalls),
            ratio <= kMostOverhead && drawCalls <= kMostDrawCalls};
}

} // namespace plum
