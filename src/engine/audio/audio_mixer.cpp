#include "engine/audio/audio_mixer.h"

#include "engine/audio/audio_device.h"
#include "engine/audio/audio_source.h"
#include "engine/audio/sound_mix.h"
#include "engine/game.h"

#include <algorithm>
#include <cmath>
#include <system_error>

namespace plum {

namespace {

constexpr size_t kRememberedPlays = 4096;
constexpr float kLowestPitch = 0.25f;
constexpr float kHighestPitch = 4;
/// Equal sounds that begin within this time are a burst. Each is softer than the one before, so that ten of
/// them do not shout.
constexpr double kBurstSeconds = 0.25;
constexpr float kBurstSoftening = 0.75f;

bool GameStandsStill() {
    return Game::Current().IsPaused() || Game::Current().IsHeld();
}

} // namespace

AudioMixer& GameAudio() {
    return PerGame<AudioMixer>();
}

AudioMixer::AudioMixer() {
    if (!Game::Current().Options().headless) {
        try {
            mix = std::make_unique<SoundMix>();
            device = AudioDevice::Open(*mix);
        } catch (const std::system_error& error) {
            LogWarning("Playing without sound: {}", error.what());
        }
        if (!device) {
            mix.reset();
        }
    }
    Game::Current().frameBegan.Add(this, &AudioMixer::OnFrame);
}

AudioMixer::~AudioMixer() = default;

void AudioMixer::Preload(AudioClip clip) {
    if (mix && clip) {
        mix->Preload(clip);
    }
}

SoundMix& AudioMixer::MixWithoutCard() {
    device.reset();
    if (!mix) {
        mix = std::make_unique<SoundMix>();
    }
    return *mix;
}

int AudioMixer::TimesPlayed(std::string_view name) const {
    return static_cast<int>(std::ranges::count(played, AudioClip::Find(name)));
}

std::vector<std::string> AudioMixer::Played() const {
    std::vector<std::string> names;
    for (const AudioClip& clip : played) {
        names.push_back(clip.Name());
    }
    return names;
}

void AudioMixer::Start(Voice voice) {
    if (!voice.clip || !voice.source->IsActiveAndEnabled()) {
        return;
    }

    if (!voice.source->mute) {
        played.push_back(voice.clip);
        if (played.size() > kRememberedPlays) {
            played.pop_front();
        }
    }

    int burst = 0;
    for (const Voice& other : voices) {
        const double age = other.position / other.pitch;
        if (other.clip.File() == voice.clip.File() && age < kBurstSeconds) {
            ++burst;
            voice.previousId = other.id;
            voice.secondsAfterPrevious = age;
        }
    }
    voice.volumeScale /= std::pow(static_cast<float>(1 + burst), kBurstSoftening);
    voice.id = ++lastVoiceId;
    voice.pitch = std::clamp(voice.pitch, kLowestPitch, kHighestPitch);
    voices.push_back(std::move(voice));
}

void AudioMixer::Stop(const AudioSource* source, bool oneShotsToo) {
    std::erase_if(voices, [&](const Voice& voice) {
        return voice.source == source && (oneShotsToo || !voice.oneShot);
    });
}

AudioMixer::Voice* AudioMixer::ClipVoiceOf(const AudioSource* source) {
    const auto found = std::ranges::find_if(
        voices, [&](const Voice& voice) { return voice.source == source && !voice.oneShot; });
    return found == voices.end() ? nullptr : &*found;
}

bool AudioMixer::IsPlaying(const AudioSource* source) const {
    return std::ranges::any_of(voices,
                               [&](const Voice& voice) { return voice.source == source && !voice.paused; });
}

void AudioMixer::OnFrame() {
    if (!GameStandsStill()) {
        for (Voice& voice : voices) {
            voice.position += voice.paused ? 0 : voice.pitch * kTickSeconds;
            if (voice.loop && voice.position >= voice.clip.Length()) {
                voice.position -= voice.clip.Length();
            }
        }
        std::erase_if(voices, [](const Voice& voice) { return voice.position >= voice.clip.Length(); });
    }
    UpdateMix();
}

// Sounds start here and not in `Start`, so that a volume set later in the same frame applies from the first
// sample.
void AudioMixer::UpdateMix() {
    if (!mix) {
        return;
    }

    const bool standsStill = GameStandsStill();
    std::vector<SoundMix::Sound> sounds;
    for (const Voice& voice : voices) {
        if (const AudioSource* source = voice.source) {
            sounds.push_back({.id = voice.id,
                              .clip = voice.clip,
                              .volume = source->mute ? 0 : source->volume * voice.volumeScale,
                              .pitch = voice.pitch,
                              .loop = voice.loop,
                              .paused = voice.paused || standsStill,
                              .previousId = voice.previousId,
                              .secondsAfterPrevious = voice.secondsAfterPrevious});
        }
    }
    mix->Play(sounds);

    // A paused game is out of sight, and runs no more frames.
    if (device) {
        Game::Current().IsPaused() ? device->Sleep() : device->Wake();
        if (!device->IsOpen()) {
            // Sounds that no card takes would pile up, and burst out together when one is back.
            mix->MixFrame();
        }
    }
}

} // namespace plum
