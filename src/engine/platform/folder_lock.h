#pragma once

#include <string>

namespace plum {

/// Keeps other processes that ask for the same lock out of a folder. It writes no file, so it works on a full
/// disk, and the system releases it when the process ends, however it ends.
class FolderLock {
public:
    /// Creates the folder if needed. If that fails, no lock is taken. A file system without locks is logged.
    explicit FolderLock(const std::string& folder);
    FolderLock(const FolderLock&) = delete;
    FolderLock& operator=(const FolderLock&) = delete;
    ~FolderLock();

    bool IsHeldByAnother() const { return heldByAnother; }

private:
    int descriptor = -1;
    bool heldByAnother = false;
};

} // namespace plum
