#pragma once

#include <condition_variable>
#include <functional>
#include <future>
#include <list>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

namespace plum {

/// Does the slow part of writing files on a thread of its own, which lives only while there is work. It is
/// used from one thread, and finishes all its work before it ends.
///
/// A job that fails is kept. It is tried again with every new job, and whenever it is waited for.
class WriteQueue {
public:
    /// Returns 0 or an error number. It may run on either thread, so it must not use the game.
    using Job = std::function<int()>;

    struct Failure {
        std::string name;
        int error = 0;
    };

    ~WriteQueue();

    /// Replaces a job of that name that has not begun or has failed.
    void Add(const std::string& name, Job job);

    /// Whether a job of that name waits, runs or has failed.
    bool Has(const std::string& name);
    /// Returns when no job of that name is running. One that waits or has failed runs on the caller's thread.
    /// Returns its error.
    int Finish(const std::string& name);
    /// As `Finish`, but a job that is not running is dropped.
    void Cancel(const std::string& name);

    /// The names of all jobs that wait, run or have failed.
    std::vector<std::string> Names();
    /// The jobs that have failed since the last call.
    std::vector<Failure> NewFailures();

private:
    struct Entry {
        std::string name;
        Job job;
        int error = 0;
        bool isReported = false;
    };

    /// Waits until no job of that name runs, and takes the one that is left from the list.
    std::optional<Entry> Take(const std::string& name);
    void Work();

    std::mutex mutex;
    std::condition_variable jobEnded;
    /// Those that wait or have failed, oldest first. No name is in it twice.
    std::list<Entry> entries;
    std::optional<std::string> running;
    bool isWorking = false;
    std::future<void> worker;
};

} // namespace plum
