#pragma once

#include "engine/audio/audio_clip.h"

#include <memory>
#include <vector>

namespace plum {

class ClipDecoder;

/// The sound card. Once a frame the mixer calls `Keep` for each sound that should play; all others fade out.
class AudioDevice {
public:
    struct Sound {
        /// Identifies the sound from frame to frame. Greater than 0.
        int id = 0;
        AudioClip clip;
        float volume = 1;
        float pitch = 1;
        bool loop = false;
        bool paused = false;
    };

    /// Null, after one line in the log, when there is no sound card.
    static std::unique_ptr<AudioDevice> Open();
    ~AudioDevice();

    /// Starts the sound as soon as its clip is decoded and a channel is free, or adjusts it.
    void Keep(const Sound& sound);
    void FadeOutTheRest();
    void Preload(AudioClip clip);

private:
    struct Channel;

    AudioDevice();

    Channel* Start(const Sound& sound, int volume);

    std::unique_ptr<ClipDecoder> decoder;
    std::vector<Channel> channels;
};

} // namespace plum
