#include "engine/base/write_queue.h"

#include <algorithm>
#include <utility>

namespace plum {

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

    if (!std::exchange(isWorking, true)) {
        lock.unlock();
        worker = std::async(std::launch::async, &WriteQueue::Work, this);
    }
}

bool WriteQueue::Has(const std::string& name) {
    const std::lock_guard lock(mutex);
    return running == name || std::ranges::find(entries, name, &Entry::name) != entries.end();
}

int WriteQueue::Finish(const std::string& name) {
    const Job job = Take(name);
    return job ? job() : 0;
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

WriteQueue::Job WriteQueue::Take(const std::string& name) {
    std::unique_lock lock(mutex);
    jobEnded.wait(lock, [&] { return running != name; });

    Job job;
    if (const auto entry = std::ranges::find(entries, name, &Entry::name); entry != entries.end()) {
        job = std::move(entry->job);
        entries.erase(entry);
    }
    return job;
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
        entry.error = entry.job();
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
