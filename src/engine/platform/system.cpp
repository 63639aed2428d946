#include "engine/platform/system.h"

#include "engine/base/files.h"
#include "engine/base/log.h"

#include <SDL.h>
#include <cstdlib>

#ifdef __GLIBC__
#include <malloc.h>
#endif

namespace plum {

std::string UserDataFolder(const std::string& productName) {
    // Set but empty means unset; SDL would take it for the root of the file system.
    if (const char* home = std::getenv("XDG_DATA_HOME"); home && *home == '\0') {
        unsetenv("XDG_DATA_HOME");
    }

    char* found = SDL_GetPrefPath(productName.c_str(), "data");
    if (!found) {
        LogWarning("No folder for this user's data ({}): keeping it beside the game", SDL_GetError());
        return files::ProgramFolder() + "/data";
    }

    std::string folder = found;
    SDL_free(found);
    folder.pop_back();
    return folder;
}

int SystemMemoryMegabytes() {
    return SDL_GetSystemRAM();
}

std::string OperatingSystemName() {
    return SDL_GetPlatform();
}

void OpenInBrowser(const std::string& url) {
    if (SDL_OpenURL(url.c_str()) != 0) {
        LogWarning("Cannot open {}: {}", url, SDL_GetError());
    }
}

void KeepNoLargeBuffers() {
#ifdef __GLIBC__
    constexpr int kLarge = 1 << 20;
    mallopt(M_MMAP_THRESHOLD, kLarge);
#endif
}

void ReleaseUnusedMemory() {
#ifdef __GLIBC__
    malloc_trim(0);
#endif
}

} // namespace plum
