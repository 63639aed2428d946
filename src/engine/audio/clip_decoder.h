#pragma once

#include "engine/audio/audio_clip.h"
#include "engine/audio/sample_reader.h"

#include <atomic>
#include <condition_variable>
#include <deque>
#include <map>
#include <mutex>
#include <thread>

namespace plum {

/// Prepares clips on a thread of its own, so that neither start-up nor a frame waits for one.
///
/// Short clips are all decoded at the start and kept. A long one would take up to 20 MB a minute: its file is
/// read when it is asked for, and decoded while it plays.
class ClipDecoder {
public:
    ClipDecoder();
    ~ClipDecoder();

    /// A reader of the clip, for one use. Null until it is ready; this call moves it to the front of the
    /// queue. A broken file is logged once.
    std::unique_ptr<SampleReader> Open(AudioClip clip);
    /// Prepares the clip for the next `Open`.
    void Preload(AudioClip clip);
    /// Waits for all clips that were asked for.
    void WaitUntilDone();
    /// The memory of the clips that are ready.
    size_t Bytes();

private:
    struct Job {
        std::string path;
        bool isLong = false;
        bool isDone = false;
        bool isReported = false;
        /// One of these is set once a sound file is ready.
        std::shared_ptr<const DecodedClip> decoded;
        std::unique_ptr<SampleReader> stream;
    };

    Job& Enqueue(AudioClip clip);
    void Work();

    std::mutex mutex;
    std::condition_variable jobAdded;
    std::condition_variable jobDone;
    /// By the clip's file.
    std::map<std::string, Job> jobs;
    std::deque<Job*> waiting;
    std::atomic<bool> isEnding = false;
    std::thread worker;
};

} // namespace plum
