#include "engine/audio/clip_decoder.h"

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/data/resources.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace plum {

namespace {

constexpr float kLongestDecodedSeconds = 2.5f;

std::shared_ptr<const DecodedClip> Decode(SampleReader& reader, const std::atomic<bool>& stop) {
    const auto toInteger = [](float value) {
        return static_cast<int16_t>(std::lround(std::clamp(value, -1.0f, 1.0f) * DecodedClip::kFullScale));
    };

    std::vector<StereoSample> samples;
    std::array<StereoSample, 1024> block;
    while (const size_t count = stop ? 0 : reader.Read(block)) {
        samples.insert(samples.end(), block.begin(), block.begin() + count);
    }

    auto clip = std::make_shared<DecodedClip>();
    const bool isMono = std::ranges::all_of(samples, [](auto& each) { return each.left == each.right; });
    clip->channels = isMono ? 1 : 2;
    clip->values.reserve(samples.size() * clip->channels);
    for (const StereoSample& sample : samples) {
        clip->values.push_back(toInteger(sample.left));
        if (!isMono) {
            clip->values.push_back(toInteger(sample.right));
        }
    }
    return clip;
}

} // namespace

ClipDecoder::ClipDecoder() {
    for (const AudioClip& clip : AudioClip::All()) {
        if (clip.Length() <= kLongestDecodedSeconds && !jobs.contains(clip.File())) {
            Enqueue(clip);
        }
    }
    worker = std::thread([this] { Work(); });
}

ClipDecoder::~ClipDecoder() {
    {
        const std::scoped_lock lock(mutex);
        isEnding = true;
    }
    jobAdded.notify_one();
    worker.join();
}

ClipDecoder::Job& ClipDecoder::Enqueue(AudioClip clip) {
    Job& job = jobs[clip.File()];
    job = {.path = resources::Locate(clip.File()), .isLong = clip.Length() > kLongestDecodedSeconds};
    waiting.push_back(&job);
    jobAdded.notify_one();
    return job;
}

void ClipDecoder::Preload(AudioClip clip) {
    const std::scoped_lock lock(mutex);
    if (!jobs.contains(clip.File())) {
        Enqueue(clip);
    }
}

std::unique_ptr<SampleReader> ClipDecoder::Open(AudioClip clip) {
    const std::scoped_lock lock(mutex);
    const auto found = jobs.find(clip.File());
    Job& job = found != jobs.end() ? found->second : Enqueue(clip);
    if (!job.isDone) {
        if (std::erase(waiting, &job) > 0) {
            waiting.push_front(&job);
        }
        return nullptr;
    }

    if (job.decoded) {
        return ReadDecoded(job.decoded);
    }
    if (std::unique_ptr<SampleReader> stream = std::move(job.stream)) {
        jobs.erase(found);
        return stream;
    }
    if (!std::exchange(job.isReported, true)) {
        LogError("{}: missing, or not Ogg Vorbis at {} Hz", clip.File(), kSampleRate);
    }
    return nullptr;
}

void ClipDecoder::WaitUntilDone() {
    std::unique_lock lock(mutex);
    jobDone.wait(lock, [this] {
        return std::ranges::all_of(jobs, [](const auto& entry) { return entry.second.isDone; });
    });
}

size_t ClipDecoder::Bytes() {
    const std::scoped_lock lock(mutex);
    size_t bytes = 0;
    for (const auto& [file, job] : jobs) {
        bytes += job.decoded ? job.decoded->values.capacity() * sizeof(int16_t) : 0;
        bytes += job.stream ? job.stream->Bytes() : 0;
    }
    return bytes;
}

void ClipDecoder::Work() {
    std::unique_lock lock(mutex);
    while (true) {
        jobAdded.wait(lock, [this] { return isEnding || !waiting.empty(); });
        if (isEnding) {
            return;
        }
        Job& job = *waiting.front();
        waiting.pop_front();

        lock.unlock();
        std::unique_ptr<SampleReader> stream = ReadVorbis(files::Read(job.path).value_or(""));
        std::shared_ptr<const DecodedClip> decoded;
        if (stream && !job.isLong) {
            decoded = Decode(*std::exchange(stream, nullptr), isEnding);
        }
        lock.lock();
        job.stream = std::move(stream);
        job.decoded = std::move(decoded);
        job.isDone = true;
        jobDone.notify_all();
    }
}

} // namespace plum
