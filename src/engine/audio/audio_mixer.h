#pragma once

#include "engine/audio/audio_clip.h"
#include "engine/base/ref.h"

#include <deque>
#include <memory>
#include <vector>

namespace plum {

class AudioDevice;
class AudioSource;

/// All that sounds in the running game.
///
/// What plays, and for how long, is decided here on the game's clock, so a game without a sound card behaves
/// as one with; the device only follows. Everything stands still while the game is paused or held.
class AudioMixer : public Object {
public:
    AudioMixer();
    ~AudioMixer() override;

    /// Starts decoding a clip that will be played soon. Without a sound card nothing is decoded.
    void Preload(AudioClip clip);

    /// How often a clip of this name is among the last few thousand that unmuted sources started.
    int TimesPlayed(std::string_view name) const;
    /// Their names, oldest first.
    std::vector<std::string> Played() const;

    void ForgetPlayed() { played.clear(); }

private:
    friend class AudioSource;

    /// One clip on its way through one source.
    struct Voice {
        int id = 0;
        Ref<const AudioSource> source;
        AudioClip clip;
        float volumeScale = 1;
        float pitch = 1;
        bool oneShot = false;
        bool loop = false;
        bool paused = false;
        double position = 0;
    };

    void Start(Voice voice);
    void Stop(const AudioSource* source, bool oneShotsToo);
    /// The voice of the source's own clip, or null.
    Voice* ClipVoiceOf(const AudioSource* source);
    bool IsPlaying(const AudioSource* source) const;

    void OnFrame();
    void UpdateDevice();

    std::vector<Voice> voices;
    std::deque<AudioClip> played;
    std::unique_ptr<AudioDevice> device;
    int lastVoiceId = 0;
};

/// The running game's mixer. The first call opens the sound card, unless the game is headless.
AudioMixer& GameAudio();

} // namespace plum
