#include "engine/audio/audio_mixer.h"

#include "engine/audio/audio_device.h"
#include "engine/audio/audio_source.h"
#include "engine/game.h"

#include <algorithm>

namespace plum {

namespace {

constexpr size_t kRememberedPlays = 4096;
constexpr float kLowestPitch = 0.25f;
constexpr float kHighestPitch = 4;

bool GameStandsStill() {
    return Game::Current().IsPaused() || Game::Current().IsHeld();
}

} // namespace

AudioMixer& GameAudio() {
    return PerGame<AudioMixer>();
}

AudioMixer::AudioMixer() {
    if (!Game::Current().Options().headless) {
        device = AudioDevice::Open();
    }
    Game::Current().frameBegan.Add(this, &AudioMixer::OnFrame);
}

AudioMixer::~AudioMixer() = default;

void AudioMixer::Preload(AudioClip clip) {
    if (device && clip) {
        device->Preload(clip);
    }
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
    UpdateDevice();
}

// Sounds start here and not in `Start`, so that a volume set later in the same frame applies from the first
// sample.
void AudioMixer::UpdateDevice() {
    if (!device) {
        return;
    }

    const bool standsStill = GameStandsStill();
    for (const Voice& voice : voices) {
        if (const AudioSource* source = voice.source) {
            device->Keep({.id = voice.id,
                          .clip = voice.clip,
                          .volume = source->mute ? 0 : source->volume * voice.volumeScale,
                          .pitch = voice.pitch,
                          .loop = voice.loop,
                          .paused = voice.paused || standsStill});
        }
    }
    device->FadeOutTheRest();
}

} // namespace plum
