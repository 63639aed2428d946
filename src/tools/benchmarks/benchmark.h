#pragma once

#include "engine/platform/stopwatch.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

/// Adds a line to what `--bench` prints. It stands in a source file, inside `namespace plum`:
///
///     BENCHMARK(start) {
///         ...
///         return {fmt::format("{:.2f} s", seconds), seconds <= 1};
///     }
///
/// An underscore in the name is printed as a blank.
/// No game is running when the body is called: it makes its own, a `ScratchGame`. When it cannot
/// measure, it throws, and the line shows the reason.
#define BENCHMARK(name)                                                                                      \
    static ::plum::Figure MeasureFigure_##name();                                                            \
    static const bool kFigureAdded_##name = ::plum::AddFigure(#name, &MeasureFigure_##name);                 \
    static ::plum::Figure MeasureFigure_##name()

namespace plum {

class Game;

/// In any one frame.
inline constexpr int kMostDrawCalls = 150;

/// A headless game for one measurement, on an empty data folder that goes with it.
class ScratchGame {
public:
    ScratchGame();
    ~ScratchGame();

    Game& operator*() const { return *game; }

    Game* operator->() const { return game.get(); }

private:
    std::string folder;
    std::unique_ptr<Game> game;
};

struct Figure {
    std::string text;
    bool meetsTarget = false;
};

bool AddFigure(std::string_view name, Figure (*measure)());

/// Prints "name: text" for each figure, and says whether all met their targets. With `names`, only for those.
bool RunBenchmarks(const std::vector<std::string>& names);

} // namespace plum
