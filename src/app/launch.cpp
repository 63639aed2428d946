#include "app/launch.h"

#include "engine/base/console.h"
#include "engine/base/log.h"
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

int RunProgram(bool verbose, const std::function<bool()>& body) {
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
