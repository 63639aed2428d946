#include "tools/benchmarks/benchmark.h"

#include "engine/base/files.h"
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

} // namespace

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
