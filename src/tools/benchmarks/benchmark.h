#pragma once

#include "engine/game.h"
#include "engine/platform/stopwatch.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

/// Adds a line to what `--bench` prints. Put it in a source file, inside `namespace plum`:
///
///     BENCHMARK(start) {
///         ...
///         return {fmt::format("{:.2f} s", seconds), seconds <= 1};
///     }
///
/// An underscore in the name is printed as a space. No game is running when the body is called: it makes its
/// own, a `ScratchGame`. When it cannot measure, it throws, and the line shows the reason.
#define BENCHMARK(name)                                                                                      \
    static ::plum::BenchmarkResult RunBenchmark_##name();                                                    \
    static const bool kBenchmarkAdded_##name = ::plum::AddBenchmark(#name, &RunBenchmark_##name);            \
    static ::plum::BenchmarkResult RunBenchmark_##name()

namespace plum {

/// The limit for any one frame.
inline constexpr int kMostDrawCalls = 150;

/// A headless game for one measurement, with an empty data folder that is deleted afterwards.
class ScratchGame {
public:
    /// Its data folder is always a new one.
    explicit ScratchGame(GameOptions options = {});
    ~ScratchGame();

    Game& operator*() const { return *game; }

    Game* operator->() const { return game.get(); }

private:
    std::string folder;
    std::unique_ptr<Game> game;
};

/// Adds up the main thread's processor time for some work, corrected for the machine. A fixed task is timed
/// in between; when the machine is slow, or busy with something else, that takes longer too.
class FairTimer {
public:
    void Time(const std::function<void()>& work);

    /// What the work would have taken on the machine that the limits were set on.
    double Seconds() const { return workSeconds * Correction(); }

    double Correction() const;

private:
    double workSeconds = 0;
    double taskSeconds = 0;
    int tasks = 0;
};

struct BenchmarkResult {
    std::string text;
    bool meetsTarget = false;
};

bool AddBenchmark(std::string_view name, BenchmarkResult (*measure)());

/// Runs the benchmarks in `names`, or all, and prints "name: text" for each. True if all met their targets.
bool RunBenchmarks(const std::vector<std::string>& names);

} // namespace plum
