#pragma once

#include "engine/audio/audio_clip.h"
#include "engine/audio/clip_decoder.h"
#include "engine/audio/playing_sound.h"

#include <memory>
#include <mutex>
#include <vector>

namespace plum {

/// Mixes all sounds into one. The game's thread says what plays, and the sound card's thread takes the
/// result.
class SoundMix {
public:
    struct Sound {
        /// Identifies the sound from frame to frame.
        int id = 0;
        AudioClip clip;
        float volume = 1;
        float pitch = 1;
        bool loop = false;
        bool paused = false;
        /// The equal sound that began shortly before, or 0.
        int previousId = 0;
        double secondsAfterPrevious = 0;
    };

    SoundMix();

    /// Starts these sounds, as soon as their clips are ready, or adjusts them. All others fade out.
    void Play(const std::vector<Sound>& sounds);
    /// Overwrites `samples` with the next stretch of the mix.
    void Fill(std::span<StereoSample> samples);

    /// Mixes as much as a frame lasts.
    std::vector<StereoSample> MixFrame();
    /// The same for recordings, which do not run in real time: waits for all clips.
    std::vector<StereoSample> RecordFrame();

    void Preload(AudioClip clip) { decoder.Preload(clip); }

    /// The memory of all clips that are loaded.
    size_t LoadedBytes();

private:
    struct Entry {
        int id = 0;
        std::unique_ptr<PlayingSound> sound;
        /// Its first sample's place in the mix.
        std::int64_t start = 0;
    };

    /// Those of the sounds that begin now.
    std::vector<Entry> Open(const std::vector<Sound>& sounds);
    std::int64_t StartOf(const Sound& sound) const;

    ClipDecoder decoder;
    std::mutex mutex;
    /// Only the game's thread adds and removes any.
    std::vector<Entry> entries;
    /// How many samples have been taken, and how many of them the last time.
    std::int64_t taken = 0;
    std::int64_t bufferSize = 0;
};

} // namespace plum
