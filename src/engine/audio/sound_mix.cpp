#include "engine/audio/sound_mix.h"

#include "engine/time/clock.h"

#include <algorithm>
#include <cmath>

namespace plum {

namespace {

constexpr size_t kMostSounds = 64;

/// Many sounds at once exceed full scale. To cut their peaks off would crackle, so they are bent.
float SoftenPeak(float value) {
    constexpr float kKnee = 0.6f;
    const float size = std::abs(value);
    if (size <= kKnee) {
        return value;
    }
    return std::copysign(kKnee + (1 - kKnee) * std::tanh((size - kKnee) / (1 - kKnee)), value);
}

} // namespace

SoundMix::SoundMix() {
    entries.reserve(kMostSounds);
}

void SoundMix::Play(const std::vector<Sound>& sounds) {
    // The sound card's thread cannot wait for a file or for memory. So clips are opened before it is locked
    // out, and dropped afterwards.
    std::vector<Entry> started = Open(sounds);
    std::vector<Entry> ended;
    ended.reserve(entries.size());

    const std::scoped_lock lock(mutex);
    for (Entry& entry : entries) {
        const auto sound = std::ranges::find(sounds, entry.id, &Sound::id);
        if (sound != sounds.end()) {
            entry.sound->volume = sound->volume;
            entry.sound->isPaused = sound->paused;
        } else if (entry.sound->IsOver()) {
            ended.push_back(std::move(entry));
        } else {
            entry.sound->FadeOut();
        }
    }
    std::erase_if(entries, [](const Entry& entry) { return !entry.sound; });
    for (Entry& entry : started) {
        entry.start = StartOf(*std::ranges::find(sounds, entry.id, &Sound::id));
        entry.sound->wait = entry.start - taken;
        entries.push_back(std::move(entry));
    }
}

// The sound card takes a whole buffer at a time. If every sound began with the next one, the coins of a win
// would tick unevenly. So a sound that follows an equal one keeps its distance. It never waits longer than a
// buffer, and if the card is already past its place, it begins at once.
std::int64_t SoundMix::StartOf(const Sound& sound) const {
    const auto previous = std::ranges::find(entries, sound.previousId, &Entry::id);
    if (previous == entries.end()) {
        return taken;
    }
    const std::int64_t distance = std::llround(sound.secondsAfterPrevious * kSampleRate);
    return std::clamp(previous->start + distance, taken, taken + bufferSize);
}

std::vector<SoundMix::Entry> SoundMix::Open(const std::vector<Sound>& sounds) {
    std::vector<Entry> opened;
    for (const Sound& sound : sounds) {
        const bool isNew = std::ranges::find(entries, sound.id, &Entry::id) == entries.end();
        if (!isNew || sound.paused || entries.size() + opened.size() == kMostSounds) {
            continue;
        }
        if (std::unique_ptr<SampleReader> reader = decoder.Open(sound.clip)) {
            opened.push_back({sound.id, std::make_unique<PlayingSound>(std::move(reader), sound.volume,
                                                                       sound.pitch, sound.loop)});
        }
    }
    return opened;
}

void SoundMix::Fill(std::span<StereoSample> samples) {
    std::ranges::fill(samples, StereoSample{});
    const std::scoped_lock lock(mutex);
    bufferSize = std::ssize(samples);
    taken += bufferSize;
    for (const Entry& entry : entries) {
        entry.sound->MixInto(samples);
    }
    for (StereoSample& sample : samples) {
        sample = {SoftenPeak(sample.left), SoftenPeak(sample.right)};
    }
}

std::vector<StereoSample> SoundMix::MixFrame() {
    std::vector<StereoSample> samples(kSampleRate / kTicksPerSecond);
    Fill(samples);
    return samples;
}

std::vector<StereoSample> SoundMix::RecordFrame() {
    decoder.WaitUntilDone();
    return MixFrame();
}

size_t SoundMix::LoadedBytes() {
    size_t bytes = decoder.Bytes();
    const std::scoped_lock lock(mutex);
    for (const Entry& entry : entries) {
        bytes += entry.sound->Bytes();
    }
    return bytes;
}

} // namespace plum
