// What it takes from the program's start to its first picture: the processor time of all threads, which other
// programs on the machine hardly change.

#include "app/compose.h"
#include "engine/game.h"
#include "engine/graphics/screenshot.h"
#include "tools/benchmarks/benchmark.h"

#include <ctime>

namespace plum {

BENCHMARK(start) {
    const std::clock_t start = std::clock();
    ScratchGame scratch;
    ComposeGame(Game::Current());
    Game::Current().Tick();
    CaptureScreen();

    const double seconds = static_cast<double>(std::clock() - start) / CLOCKS_PER_SEC;
    return {fmt::format("{:.2f} s", seconds), seconds <= 1.5};
}

} // namespace plum
