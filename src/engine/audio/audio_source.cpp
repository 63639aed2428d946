#include "engine/audio/audio_source.h"

#include "engine/audio/audio_mixer.h"
#include "engine/scene/binding.h"

namespace plum {

REGISTER_COMPONENT(AudioSource);

void AudioSource::Play() {
    AudioMixer& mixer = GameAudio();
    if (auto* voice = mixer.ClipVoiceOf(this); voice && voice->paused && voice->clip == clip) {
        voice->paused = false;
        return;
    }

    mixer.Stop(this, false);
    mixer.Start({.source = this, .clip = clip, .pitch = pitch, .loop = loop});
}

void AudioSource::PlayOneShot(AudioClip sound, float volumeScale) {
    GameAudio().Start(
        {.source = this, .clip = sound, .volumeScale = volumeScale, .pitch = pitch, .oneShot = true});
}

void AudioSource::Stop() {
    GameAudio().Stop(this, true);
}

void AudioSource::Pause() {
    if (auto* voice = GameAudio().ClipVoiceOf(this)) {
        voice->paused = true;
    }
}

bool AudioSource::IsPlaying() const {
    return GameAudio().IsPlaying(this);
}

float AudioSource::Time() const {
    const auto* voice = GameAudio().ClipVoiceOf(this);
    return voice ? static_cast<float>(voice->position) : 0;
}

void AudioSource::OnShow() {
    if (playOnShow) {
        Play();
    }
}

void AudioSource::OnHide() {
    Stop();
}

void AudioSource::OnPause(bool) {
    // A paused game runs no more frames, so its sounds are paused now.
    GameAudio().UpdateMix();
}

Tween TweenVolume(AudioSource* source, float to, float seconds) {
    return TweenField(source, source->volume, to, seconds);
}

} // namespace plum
