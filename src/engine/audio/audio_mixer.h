#pragma once

#include "engine/audio/audio_clip.h"
#include "engine/base/ref.h"

#include <deque>
#include <memory>
#include <vector>

namespace plum {

class AudioDevice;
class AudioSource;
class SoundMix;

/// All sounds of the running game.
///
/// The mixer decides what plays and for how long, using the game's clock, so the game behaves the same with
/// or without a sound card. All sound is paused while the game is paused or held.
class AudioMixer : public Object {
public:
    AudioMixer();
    ~AudioMixer() override;

    /// Starts decoding a clip that will be played soon. Without a sound card nothing is decoded.
    void Preload(AudioClip clip);
    /// For recordings and measurements: decodes and mixes without a sound card. The caller takes the samples.
    SoundMix& MixWithoutCard();

    /// How often unmuted sources have started this clip. Only the last few thousand starts are remembered.
    int TimesPlayed(std::string_view name) const;
    /// The names of the clips started, oldest first.
    std::vector<std::string> Played() const;

    void ForgetPlayed() { played.clear(); }

private:
    friend class AudioSource;

    /// One clip that one source is playing.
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
        /// The equal voice that began shortly before, or 0.
        int previousId = 0;
        double secondsAfterPrevious = 0;
    };

    void Start(Voice voice);
    void Stop(const AudioSource* source, bool oneShotsToo);
    /// The voice of the source's own clip, or null.
    Voice* ClipVoiceOf(const AudioSource* source);
    bool IsPlaying(const AudioSource* source) const;

    void OnFrame();
    void UpdateMix();

    std::vector<Voice> voices;
    std::deque<AudioClip> played;
    /// Null when nobody listens.
    std::unique_ptr<SoundMix> mix;
    std::unique_ptr<AudioDevice> device;
    int lastVoiceId = 0;
};

/// The running game's mixer. The first call opens the sound card, unless the game is headless.
AudioMixer& GameAudio();

} // namespace plum
