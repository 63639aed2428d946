#include "engine/base/write_queue.h"

#include <algorithm>
#include <cerrno>
#include <exception>
#include <utility>

namespace plum {

namespace {

/// An error that is thrown must not leave the job's name marked as running: others wait for its end.
int Run(const WriteQueue::Job& job) {
    try {
        return job();
    } catch (const std::exception&) {
        return ENOMEM;
    }
}

} // namespace

WriteQueue::~WriteQueue() {
    if (worker.valid()) {
        worker.wait();
    }
}

void WriteQueue::Add(const std::string& name, Job job) {
    std::unique_lock lock(mutex);
    if (const auto old = std::ranges::find(entries, name, &Entry::name); old != entries.end()) {
        *old = {name, std::move(job)};
    } else {
        entries.push_back({name, std::move(job)});
    }
    // What has failed is tried again too: the disk may have room by now.
    for (Entry& entry : entries) {
        entry.error = 0;
    }

    if (!std::exchange(isWorking, true)) {
        lock.unlock();
        // When the system has no thread left, the work is put off, and `wait` does it here.
        worker = std::async(std::launch::async | std::launch::deferred, &WriteQueue::Work, this);
        if (worker.wait_for(std::chrono::seconds(0)) == std::future_status::deferred) {
            worker.wait();
        }
    }
}

bool WriteQueue::Has(const std::string& name) {
    const std::lock_guard lock(mutex);
    return running == name || std::ranges::find(entries, name, &Entry::name) != entries.end();
}

int WriteQueue::Finish(const std::string& name) {
    std::optional<Entry> entry = Take(name);
    if (!entry) {
        return 0;
    }

    entry->error = Run(entry->job);
    if (entry->error != 0) {
        const std::lock_guard lock(mutex);
        entry->isReported = true;
        entries.push_back(*entry);
    }
    return entry->error;
}

void WriteQueue::Cancel(const std::string& name) {
    Take(name);
}

std::vector<std::string> WriteQueue::Names() {
    const std::lock_guard lock(mutex);
    std::vector<std::string> names;
    if (running) {
        names.push_back(*running);
    }
    for (const Entry& entry : entries) {
        if (entry.name != running) {
            names.push_back(entry.name);
        }
    }
    return names;
}

std::vector<WriteQueue::Failure> WriteQueue::NewFailures() {
    const std::lock_guard lock(mutex);
    std::vector<Failure> failures;
    for (Entry& entry : entries) {
        if (entry.error != 0 && !std::exchange(entry.isReported, true)) {
            failures.push_back({entry.name, entry.error});
        }
    }
    return failures;
}

std::optional<WriteQueue::Entry> WriteQueue::Take(const std::string& name) {
    std::unique_lock lock(mutex);
    jobEnded.wait(lock, [&] { return running != name; });

    std::optional<Entry> taken;
    if (const auto entry = std::ranges::find(entries, name, &Entry::name); entry != entries.end()) {
        taken = std::move(*entry);
        entries.erase(entry);
    }
    return taken;
}

void WriteQueue::Work() {
    std::unique_lock lock(mutex);
    while (true) {
        const auto next = std::ranges::find(entries, 0, &Entry::error);
        if (next == entries.end()) {
            isWorking = false;
            return;
        }

        Entry entry = std::move(*next);
        entries.erase(next);
        running = entry.name;
        lock.unlock();
        entry.error = Run(entry.job);
        lock.lock();

        const bool isReplaced = std::ranges::find(entries, entry.name, &Entry::name) != entries.end();
        if (entry.error != 0 && !isReplaced) {
            entries.push_back(std::move(entry));
        }
        running.reset();
        jobEnded.notify_all();
    }
}

} // namespace plum
