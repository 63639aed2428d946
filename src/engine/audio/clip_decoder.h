#pragma once

#include "engine/audio/audio_clip.h"

#include <condition_variable>
#include <cstdint>
#include <deque>
#include <map>
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

namespace plum {

inline constexpr int kSampleRate = 44100;

/// Interleaved stereo samples at `kSampleRate`.
using Samples = std::vector<int16_t>;

/// Decodes clips on a thread of its own, so that neither start-up nor a frame waits for one.
///
/// Effects are all decoded at the start and kept. Music takes 10 MB a minute: it is decoded when asked for,
/// and dropped when it is out of use and another piece is wanted.
class ClipDecoder {
public:
    ClipDecoder();
    ~ClipDecoder();

    /// Null until the clip is decoded; this call moves it to the front of the queue. A broken file is logged
    /// once and gives no samples.
    std::shared_ptr<const Samples> Fetch(AudioClip clip);

private:
    struct Job {
        std::string path;
        bool music = false;
        bool fetched = false;
        std::shared_ptr<const Samples> samples;
    };

    Job& Enqueue(AudioClip clip);
    void Work(std::stop_token stop);

    std::mutex mutex;
    std::condition_variable_any jobAdded;
    /// By the clip's file.
    std::map<std::string, Job> jobs;
    std::deque<Job*> waiting;
    std::jthread worker;
};

} // namespace plum
