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
std::map<std::string_view, Figure (*)()>& Figures() {
    static std::map<std::string_view, Figure (*)()> figures;
    return figures;
}

Figure MeasureNamed(std::string_view name) {
    const auto found = Figures().find(name);
    try {
        return found == Figures().end() ? Figure{"there is no such line"} : found->second();
    } catch (const std::runtime_error& error) {
        return {error.what()};
    }
}

} // namespace

ScratchGame::ScratchGame()
    : folder(files::MakeTemporaryFolder()),
      game(std::make_unique<Game>(GameOptions{.dataFolder = folder + "/data"})) {}

ScratchGame::~ScratchGame() {
    game.reset();
    files::Remove(folder);
}

bool AddFigure(std::string_view name, Figure (*measure)()) {
    return Figures().emplace(name, measure).second;
}

bool RunBenchmarks(const std::vector<std::string>& names) {
    std::vector<std::string_view> chosen(names.begin(), names.end());
    if (chosen.empty()) {
        std::ranges::copy(std::views::keys(Figures()), std::back_inserter(chosen));
    }

    bool allMet = true;
    for (const std::string_view name : chosen) {
        const Figure figure = MeasureNamed(name);
        fmt::print("{}: {}{}\n", ReplaceAll(name, "_", " "), figure.text,
                   figure.meetsTarget ? "" : " (misses its target)");
        std::fflush(stdout);
        allMet &= figure.meetsTarget;
    }
    return allMet;
}

} // namespace plum
