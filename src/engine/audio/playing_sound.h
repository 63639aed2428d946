#pragma once

#include "engine/audio/sample_reader.h"

#include <array>

namespace plum {

/// One sound on its way to the loudspeakers. Every change of volume is a short fade, because a jump clicks.
class PlayingSound {
public:
    /// How long a sound takes to fade in from silence, or out.
    static constexpr float kFadeSeconds = 0.06f;

    PlayingSound(std::unique_ptr<SampleReader> reader, float volume, float pitch, bool loop);

    /// Adds the next samples to `mix`.
    void MixInto(std::span<StereoSample> mix);

    /// Ends it after a fade.
    void FadeOut() { isEnding = true; }

    /// Whether it has faded out or reached its end.
    bool IsOver() const { return isOver; }

    size_t Bytes() const { return reader->Bytes(); }

    /// 0 to 1.
    float volume = 1;
    /// Samples of silence before it begins.
    size_t wait = 0;
    /// A paused sound keeps its place; one with a volume of 0 plays on.
    bool isPaused = false;

private:
    bool ReadNext();

    std::unique_ptr<SampleReader> reader;
    std::array<StereoSample, 256> block;
    size_t blockSize = 0;
    size_t blockPlace = 0;

    /// The output lies between these two samples, `phase` of the way from one to the other.
    StereoSample previous;
    StereoSample next;
    float phase = 1;

    float pitch = 1;
    float level = 1;
    bool loop = false;
    bool isEnding = false;
    bool isOver = false;
};

} // namespace plum
