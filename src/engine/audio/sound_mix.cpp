#include "engine/audio/sound_mix.h"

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

void SoundMix::Play(const std::vector<Sound>& sounds) {
    const std::scoped_lock lock(mutex);
    for (Entry& entry : entries) {
        entry.isWanted = false;
    }

    for (const Sound& sound : sounds) {
        const auto entry = std::ranges::find(entries, sound.id, &Entry::id);
        if (entry == entries.end()) {
            Start(sound);
            continue;
        }
        entry->isWanted = true;
        entry->sound->volume = sound.volume;
        entry->sound->isPaused = sound.paused;
    }

    for (const Entry& entry : entries) {
        if (!entry.isWanted) {
            entry.sound->FadeOut();
        }
    }
    std::erase_if(entries, [](const Entry& entry) { return !entry.isWanted && entry.sound->IsOver(); });
}

void SoundMix::Start(const Sound& sound) {
    if (sound.paused || entries.size() == kMostSounds) {
        return;
    }
    if (std::unique_ptr<SampleReader> reader = decoder.Open(sound.clip)) {
        auto playing =
            std::make_unique<PlayingSound>(std::move(reader), sound.volume, sound.pitch, sound.loop);
        entries.push_back({sound.id, std::move(playing)});
    }
}

void SoundMix::Fill(std::span<StereoSample> samples) {
    std::ranges::fill(samples, StereoSample{});
    const std::scoped_lock lock(mutex);
    for (const Entry& entry : entries) {
        entry.sound->MixInto(samples);
    }
    for (StereoSample& sample : samples) {
        sample = {SoftenPeak(sample.left), SoftenPeak(sample.right)};
    }
}

size_t SoundMix::LoadedBytes() {
    const std::scoped_lock lock(mutex);
    size_t bytes = decoder.Bytes();
    for (const Entry& entry : entries) {
        bytes += entry.sound->Bytes();
    }
    return bytes;
}

} // namespace plum
