#include "engine/base/files.h"

#include "engine/base/log.h"
#include "engine/base/per_game.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstring>
#include <filesystem>
#include <utility>

namespace plum::files {
namespace {

namespace fs = std::filesystem;

class Descriptor {
public:
    Descriptor(const fs::path& path, int flags) : number(open(path.c_str(), flags | O_CLOEXEC, 0644)) {}

    Descriptor(const Descriptor&) = delete;

    ~Descriptor() {
        const int earlierError = errno;
        if (number >= 0) {
            close(number);
        }
        errno = earlierError;
    }

    bool Write(std::string_view content) const {
        while (number >= 0 && !content.empty()) {
            const ssize_t written = write(number, content.data(), content.size());
            if (written < 0 && errno != EINTR) {
                return false;
            }
            content.remove_prefix(std::max<ssize_t>(written, 0));
        }
        return number >= 0;
    }

    std::optional<std::string> ReadAll() const {
        std::string content;
        char buffer[16384];
        while (number >= 0) {
            const ssize_t count = read(number, buffer, sizeof buffer);
            if (count == 0) {
                return content;
            }
            if (count < 0 && errno != EINTR) {
                break;
            }
            content.append(buffer, std::max<ssize_t>(count, 0));
        }
        return std::nullopt;
    }

    bool Flush() const { return number >= 0 && fsync(number) == 0; }

private:
    int number;
};

fs::path MakeFolderOf(const std::string& path) {
    const fs::path folder = fs::path(path).has_parent_path() ? fs::path(path).parent_path() : ".";
    std::error_code ignored;
    fs::create_directories(folder, ignored);
    return folder;
}

/// A full disk fails every write alike. The first is the error; the rest are only noted, until one succeeds.
void ReportWrite(const std::string& path, int failure) {
    struct LatestWrite {
        int failure = 0;
    };

    const bool isKnown =
        GameStore::Exists() && std::exchange(PerGame<LatestWrite>().failure, failure) == failure;
    if (failure != 0) {
        const char* reason = std::strerror(failure);
        WriteLog(isKnown ? LogLevel::Info : LogLevel::Error, "Could not write {}: {}",
                 fmt::make_format_args(path, reason));
    }
}

bool WriteFlushed(const std::string& path, std::string_view content) {
    const Descriptor file(path, O_WRONLY | O_CREAT | O_TRUNC);
    return file.Write(content) && file.Flush();
}

} // namespace

bool Exists(const std::string& path) {
    return access(path.c_str(), F_OK) == 0;
}

std::optional<std::string> Read(const std::string& path) {
    return Descriptor(path, O_RDONLY).ReadAll();
}

bool Replace(const std::string& path, std::string_view content) {
    const fs::path folder = MakeFolderOf(path);
    const std::string temporary = path + ".tmp";
    if (!WriteFlushed(temporary, content) || rename(temporary.c_str(), path.c_str()) != 0) {
        ReportWrite(path, errno);
        unlink(temporary.c_str());
        return false;
    }

    // The new name is on the disk only once its folder is.
    Descriptor(folder, O_RDONLY | O_DIRECTORY).Flush();
    ReportWrite(path, 0);
    return true;
}

bool Append(const std::string& path, std::string_view content) {
    if (!Exists(path)) {
        MakeFolderOf(path);
    }
    return Descriptor(path, O_WRONLY | O_CREAT | O_APPEND).Write(content);
}

void Remove(const std::string& path) {
    std::error_code ignored;
    fs::remove_all(path, ignored);
}

std::vector<std::string> List(const std::string& folder) {
    std::vector<std::string> names;
    std::error_code ignored;
    for (const fs::directory_entry& entry : fs::directory_iterator(folder, ignored)) {
        if (entry.is_regular_file(ignored)) {
            names.push_back(entry.path().filename());
        }
    }
    std::ranges::sort(names);
    return names;
}

std::string ProgramFolder() {
    std::error_code error;
    const fs::path program = fs::read_symlink("/proc/self/exe", error);
    return error ? "." : program.parent_path().string();
}

std::string MakeTemporaryFolder() {
    std::string pattern = fs::temp_directory_path() / "plumtarrow-XXXXXX";
    if (!mkdtemp(pattern.data())) {
        LogError("Could not make {}: {}", pattern, std::strerror(errno));
    }
    return pattern;
}

} // namespace plum::files
