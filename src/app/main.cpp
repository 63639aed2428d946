// The player's program. The developer's is tools/main.cpp.

#include "app/compose.h"
#include "app/launch.h"
#include "engine/game.h"
#include "engine/platform/window.h"

#include <CLI/CLI.hpp>

#include <random>

int main(int argc, char** argv) {
    using namespace plum;

    std::string dataFolder;
    bool verbose = false;

    CLI::App app("Plumtarrow: match three, and furnish a home.");
    app.add_option("--data", dataFolder, "The game's data folder; the saved game lies next to it")
        ->type_name("FOLDER");
    app.add_flag("--verbose", verbose, "Prints the whole log, not only warnings and errors");
    CLI11_PARSE(app, argc, argv);

    return RunProgram(verbose, [&] {
        const GameOptions options{.dataFolder = DataFolder(dataFolder, kGameTitle),
                                  .seed = std::random_device()(),
                                  .headless = false};
        return PlayAlone(
            options, [](Game& game) { return RunInWindow(game, kGameTitle, [&] { ComposeGame(game); }); });
    });
}
