#include "engine/base/files.h"

#include "engine/base/log.h"
#include "engine/base/per_game.h"
#include "engine/base/write_queue.h"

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

/// One for the file, and one for its folder.
constexpr int kFlushesOfAWrite = 2;

thread_local int flushesWaitedFor = 0;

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

    bool Flush() const {
        ++flushesWaitedFor;
        return number >= 0 && fsync(number) == 0;
    }

private:
    int number;
};

fs::path FolderOf(const std::string& path) {
    return fs::path(path).has_parent_path() ? fs::path(path).parent_path() : ".";
}

void MakeFolderOf(const std::string& path) {
    std::error_code ignored;
    fs::create_directories(FolderOf(path), ignored);
}

/// A full disk fails every write. Only the first failure is logged as an error, until a write succeeds again.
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

// The next three are thread-safe, and return 0 or an error number.

int WriteAndRename(const std::string& path, std::string_view content, bool flushes) {
    MakeFolderOf(path);
    const std::string temporary = path + ".tmp";
    const auto write = [&] {
        const Descriptor file(temporary, O_WRONLY | O_CREAT | O_TRUNC);
        return file.Write(content) && (!flushes || file.Flush());
    };
    if (write() && rename(temporary.c_str(), path.c_str()) == 0) {
        return 0;
    }

    const int failure = errno;
    unlink(temporary.c_str());
    return failure;
}

/// A rename is durable only after the folder has been flushed.
void FlushFolderOf(const std::string& path) {
    Descriptor(FolderOf(path), O_RDONLY | O_DIRECTORY).Flush();
}

int ReplaceFlushed(const std::string& path, std::string_view content) {
    const int failure = WriteAndRename(path, content, true);
    if (failure == 0) {
        FlushFolderOf(path);
    }
    return failure;
}

int FlushInPlace(const std::string& path) {
    if (!Descriptor(path, O_RDONLY).Flush()) {
        // A file that was removed or put aside meanwhile needs no flush.
        return errno == ENOENT ? 0 : errno;
    }
    FlushFolderOf(path);
    return 0;
}

// Both queues belong to the process, as the disk does. Their jobs are named by path.

/// The jobs of `ReplaceLater`.
WriteQueue& LaterWrites() {
    static WriteQueue queue;
    return queue;
}

/// The jobs of `ReplaceAndFlushLater`. They change no file, so no reader or writer has to wait for them.
WriteQueue& LaterFlushes() {
    static WriteQueue queue;
    return queue;
}

void AddJob(WriteQueue& queue, const std::string& path, WriteQueue::Job job) {
    for (const WriteQueue::Failure& failure : queue.NewFailures()) {
        ReportWrite(failure.name, failure.error);
    }
    queue.Add(path, std::move(job));
}

bool FinishJob(WriteQueue& queue, const std::string& path) {
    if (!queue.Has(path)) {
        return true;
    }

    // Waiting for the other thread's flushes takes as long as making them.
    const int flushes = flushesWaitedFor + kFlushesOfAWrite;
    const int failure = queue.Finish(path);
    flushesWaitedFor = flushes;
    if (failure != 0) {
        ReportWrite(path, failure);
    }
    return failure == 0;
}

} // namespace

bool Exists(const std::string& path) {
    FinishJob(LaterWrites(), path);
    return access(path.c_str(), F_OK) == 0;
}

std::optional<std::string> Read(const std::string& path) {
    FinishJob(LaterWrites(), path);
    return Descriptor(path, O_RDONLY).ReadAll();
}

bool Replace(const std::string& path, std::string_view content) {
    LaterWrites().Cancel(path);
    const int failure = ReplaceFlushed(path, content);
    ReportWrite(path, failure);
    return failure == 0;
}

bool ReplaceAndFlushLater(const std::string& path, std::string_view content) {
    LaterWrites().Cancel(path);
    const int failure = WriteAndRename(path, content, false);
    ReportWrite(path, failure);
    if (failure == 0) {
        AddJob(LaterFlushes(), path, [path] { return FlushInPlace(path); });
    }
    return failure == 0;
}

void ReplaceLater(const std::string& path, std::string content) {
    AddJob(LaterWrites(), path, [path, text = std::move(content)] { return ReplaceFlushed(path, text); });
}

bool FinishWriting(const std::string& path) {
    const bool isWritten = FinishJob(LaterWrites(), path);
    return FinishJob(LaterFlushes(), path) && isWritten;
}

void FinishAllWriting() {
    for (WriteQueue* queue : {&LaterWrites(), &LaterFlushes()}) {
        for (const std::string& path : queue->Names()) {
            FinishJob(*queue, path);
        }
    }
}

int FlushesWaitedFor() {
    return flushesWaitedFor;
}

bool Append(const std::string& path, std::string_view content) {
    if (!Exists(path)) {
        MakeFolderOf(path);
    }
    return Descriptor(path, O_WRONLY | O_CREAT | O_APPEND).Write(content);
}

void Remove(const std::string& path) {
    for (WriteQueue* queue : {&LaterWrites(), &LaterFlushes()}) {
        for (const std::string& file : queue->Names()) {
            if (file == path || file.starts_with(path + '/')) {
                queue->Cancel(file);
            }
        }
    }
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
