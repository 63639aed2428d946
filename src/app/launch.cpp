#include "app/launch.h"

#include "engine/base/console.h"
#include "engine/base/log.h"
#include "engine/platform/folder_lock.h"
#include "engine/platform/system.h"

#include <cstdlib>

namespace plum {

std::string DataFolder(std::string chosen, const std::string& applicationName) {
    std::string folder = chosen.empty() ? UserDataFolder(applicationName) : std::move(chosen);
    while (folder.size() > 1 && folder.ends_with('/')) {
        folder.pop_back();
    }
    return folder;
}

bool PlayAlone(const GameOptions& options, const std::function<bool(Game&)>& play) {
    const FolderLock lock(options.dataFolder);
    if (lock.IsHeldByAnother()) {
        LogError("{} is already running with the data folder {}", kGameTitle, options.dataFolder);
        return false;
    }

    Game game(options);
    return play(game);
}

int RunProgram(bool verbose, const std::function<bool()>& body) {
    KeepNoLargeBuffers();
    if (!verbose) {
        KeepConsoleQuiet();
    }

    try {
        return body() ? EXIT_SUCCESS : EXIT_FAILURE;
    } catch (const std::exception& error) {
        LogError("{}", error.what());
        return EXIT_FAILURE;
    }
}

} // namespace plum
