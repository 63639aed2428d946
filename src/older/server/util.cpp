/*
 * Draws random numbers from the generator of the game rules and builds file paths, whose form
 * depends on the platform given in the paths record.
 */
#include "older/server/util.h"

#include <fmt/format.h>

namespace plum {

namespace {

// Gives a view into the argument, which must outlive it. A path without a slash comes back whole.
std::string_view ParentFolder(std::string_view path) {
    return path.substr(0, path.rfind('/'));
}

} // namespace

namespace Util {

int RandomRange(int min, int max) {
    return RulesRandom().Range(min, max - 1);
}

float RandomRange(float min, float max) {
    return RulesRandom().Range(min, max);
}

std::string GetFilePath(const PlatformPaths& paths, std::string_view fileName) {
    // Two steps up leave the bundle: "/apps/Game.app/Data" becomes "/apps", and the file lies in
    // "/apps/Documents".
    if (paths.platform == PlatformPaths::Platform::IPhone) {
        // The data path is the folder "Data" inside the application's bundle.
        return fmt::format("{}/Documents/{}", ParentFolder(ParentFolder(paths.dataPath)), fileName);
    }
    if (paths.platform == PlatformPaths::Platform::Android) {
        return fmt::format("{}/{}", ParentFolder(paths.persistentDataPath), fileName);
    }
    return paths.persistentDataPath;
}

std::string GetFileStreamingAssetsPath(const PlatformPaths& paths, std::string_view fileName) {
    if (paths.platform == PlatformPaths::Platform::IPhone) {
        return fmt::format("{}/Raw/{}", paths.dataPath, fileName);
    }
    if (paths.platform == PlatformPaths::Platform::Android) {
        // Packaged assets lie inside the application's archive, so the address names the archive
        // first and the entry after "!".
        return fmt::format("jar:file://{}!/assets/{}", paths.dataPath, fileName);
    }
    return paths.streamingAssetsPath;
}

} // namespace Util

} // namespace plum
