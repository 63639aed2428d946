// The time from the program's start to its first picture.

#include "app/compose.h"
#include "engine/game.h"
#include "engine/graphics/screenshot.h"
#include "tools/benchmarks/benchmark.h"

namespace plum {

BENCHMARK(start) {
    const double start = StopwatchSeconds();
    ScratchGame scratch;
    ComposeGame(Game::Current());
    Game::Current().Tick();
    CaptureScreen();

    const double seconds = StopwatchSeconds() - start;
    return {fmt::format("{:.2f} s", seconds), seconds <= 1};
}

} // namespace plum
