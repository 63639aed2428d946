#include "engine/audio/clip_decoder.h"

#include "engine/base/log.h"
#include "engine/data/resources.h"

#include <algorithm>
#include <bit>

#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

namespace plum {

namespace {

constexpr float kLongestEffectSeconds = 15;

// SDL_mixer could decode too, but it locks the sound card meanwhile, which would stall both sound and frame.
Samples Decode(const std::string& path, const std::stop_token& stop) {
    OggVorbis_File file;
    if (ov_fopen(path.c_str(), &file) != 0) {
        return {};
    }

    const std::unique_ptr<OggVorbis_File, decltype(&ov_clear)> closer(&file, &ov_clear);
    const vorbis_info& format = *ov_info(&file, -1);
    if (format.rate != kSampleRate || format.channels > 2) {
        return {};
    }

    Samples samples;
    samples.reserve(2 * std::max<ogg_int64_t>(ov_pcm_total(&file, -1), 0));
    const int copies = format.channels == 1 ? 2 : 1;
    std::array<int16_t, 4096> block;
    while (!stop.stop_requested()) {
        const long bytes = ov_read(&file, reinterpret_cast<char*>(block.data()), sizeof(block),
                                   std::endian::native == std::endian::big, sizeof(int16_t), true, nullptr);
        if (bytes <= 0) {
            break;
        }
        for (const int16_t sample : std::span(block).first(bytes / sizeof(int16_t))) {
            for (int copy = 0; copy < copies; ++copy) {
                samples.push_back(sample);
            }
        }
    }
    return samples;
}

} // namespace

ClipDecoder::ClipDecoder() {
    for (const AudioClip& clip : AudioClip::All()) {
        if (clip.Length() <= kLongestEffectSeconds && !jobs.contains(clip.File())) {
            Enqueue(clip);
        }
    }
    worker = std::jthread([this](std::stop_token stop) { Work(stop); });
}

ClipDecoder::~ClipDecoder() = default;

ClipDecoder::Job& ClipDecoder::Enqueue(AudioClip clip) {
    Job& job = jobs[clip.File()];
    job.path = resources::Locate(clip.File());
    job.music = clip.Length() > kLongestEffectSeconds;
    waiting.push_back(&job);
    return job;
}

std::shared_ptr<const Samples> ClipDecoder::Fetch(AudioClip clip) {
    const std::scoped_lock lock(mutex);
    if (!jobs.contains(clip.File())) {
        std::erase_if(jobs, [](const auto& entry) {
            return entry.second.music && entry.second.samples.use_count() == 1 && entry.second.fetched;
        });
        Enqueue(clip);
        jobAdded.notify_one();
    }

    Job& job = jobs.at(clip.File());
    if (!job.samples) {
        if (std::erase(waiting, &job) > 0) {
            waiting.push_front(&job);
        }
        return nullptr;
    }

    if (!std::exchange(job.fetched, true) && job.samples->empty()) {
        LogError("{}: missing, or not Ogg Vorbis at {} Hz", clip.File(), kSampleRate);
    }
    return job.samples;
}

void ClipDecoder::Work(std::stop_token stop) {
    std::unique_lock lock(mutex);
    while (jobAdded.wait(lock, stop, [this] { return !waiting.empty(); }) && !stop.stop_requested()) {
        Job& job = *waiting.front();
        waiting.pop_front();

        lock.unlock();
        auto samples = std::make_shared<const Samples>(Decode(job.path, stop));
        lock.lock();
        job.samples = std::move(samples);
    }
}

} // namespace plum
