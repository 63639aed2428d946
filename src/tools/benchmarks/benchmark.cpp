#include "tools/benchmarks/benchmark.h"

#include "engine/base/files.h"
#include "engine/base/random.h"
#include "engine/base/text.h"
#include "engine/game.h"

#include <fmt/format.h>

#include <algorithm>
#include <cstdio>
#include <map>
#include <ranges>
#include <stdexcept>

namespace plum {
namespace {

/// Filled while the program starts.
std::map<std::string_view, BenchmarkResult (*)()>& Benchmarks() {
    static std::map<std::string_view, BenchmarkResult (*)()> benchmarks;
    return benchmarks;
}

BenchmarkResult MeasureNamed(std::string_view name) {
    const auto found = Benchmarks().find(name);
    try {
        return found == Benchmarks().end() ? BenchmarkResult{"there is no such line"} : found->second();
    } catch (const std::runtime_error& error) {
        return {error.what()};
    }
}

/// Looks things up all over the memory, as most of the game's code does.
void DoFixedTask() {
    constexpr int kEntries = 8192;
    constexpr int kLookups = 4000;

    static std::map<std::uint64_t, double> entries = [] {
        std::map<std::uint64_t, double> made;
        Random keys(1);
        while (made.size() < kEntries) {
            made[keys.Next()] = 1;
        }
        return made;
    }();

    Random keys(2);
    for (int lookup = 0; lookup < kLookups; ++lookup) {
        const auto found = entries.lower_bound(keys.Next());
        if (found != entries.end()) {
            found->second = found->second * 0.5 + 1;
        }
    }
}

} // namespace

void FairTimer::Time(const std::function<void()>& work) {
    const double start = WorkSeconds();
    DoFixedTask();
    const double middle = WorkSeconds();
    work();
    workSeconds += WorkSeconds() - middle;
    taskSeconds += middle - start;
    ++tasks;
}

double FairTimer::Correction() const {
    constexpr double kUsualTaskSeconds = 0.0003;
    return kUsualTaskSeconds * tasks / taskSeconds;
}

ScratchGame::ScratchGame(GameOptions options) : folder(files::MakeTemporaryFolder()) {
    options.dataFolder = folder + "/data";
    game = std::make_unique<Game>(std::move(options));
}

ScratchGame::~ScratchGame() {
    game.reset();
    files::Remove(folder);
}

bool AddBenchmark(std::string_view name, BenchmarkResult (*measure)()) {
    return Benchmarks().emplace(name, measure).second;
}

bool RunBenchmarks(const std::vector<std::string>& names) {
    std::vector<std::string_view> chosen(names.begin(), names.end());
    if (chosen.empty()) {
        std::ranges::copy(std::views::keys(Benchmarks()), std::back_inserter(chosen));
    }

    // What the others leave behind would count as the game's memory.
    std::ranges::stable_partition(chosen, [](std::string_view name) { return name == "memory"; });

    bool allMet = true;
    for (const std::string_view name : chosen) {
        const BenchmarkResult result = MeasureNamed(name);
        fmt::print("{}: {}{}\n", ReplaceAll(name, "_", " "), result.text,
                   result.meetsTarget ? "" : " (misses its target)");
        std::fflush(stdout);
        allMet &= result.meetsTarget;
    }
    return allMet;
}

} // namespace plum
