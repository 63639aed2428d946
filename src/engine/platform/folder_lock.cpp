#include "engine/platform/folder_lock.h"

#include "engine/base/log.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <cstring>
#include <filesystem>

namespace plum {

FolderLock::FolderLock(const std::string& folder) {
    std::error_code ignored;
    std::filesystem::create_directories(folder, ignored);

    descriptor = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (descriptor >= 0 && flock(descriptor, LOCK_EX | LOCK_NB) != 0) {
        heldByAnother = errno == EWOULDBLOCK;
        if (!heldByAnother) {
            LogWarning("{} cannot be locked, so start the game only once: {}", folder, std::strerror(errno));
        }
    }
}

FolderLock::~FolderLock() {
    if (descriptor >= 0) {
        close(descriptor);
    }
}

} // namespace plum
