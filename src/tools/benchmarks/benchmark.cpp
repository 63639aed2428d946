#include "tools/benchmarks/benchmark.h"

#include "engine/base/files.h"
#include "engine/base/text.h"
#include "engine/game.h"

#include <fmt/format.h>

#include <cstdio>
#include <map>

namespace plum {
namespace {

/// Filled while the program starts.
std::map<std::string_view, Figure (*)()>& Figures() {
    static std::map<std::string_view, Figure (*)()> figures;
    return figures;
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

bool RunBenchmarks() {
    bool allMet = true;
    for (const auto& [name, measure] : Figures()) {
        const Figure figure = measure();
        fmt::print("{}: {}{}\n", ReplaceAll(name, "_", " "), figure.text,
                   figure.meetsTarget ? "" : " (misses its target)");
        std::fflush(stdout);
        allMet &= figure.meetsTarget;
    }
    return allMet;
}

} // namespace plum
