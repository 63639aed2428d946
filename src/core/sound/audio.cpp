/*
 * Plays music and effects through two sources on one lasting object, and applies and stores the
 * player's sound settings. An id is first looked up in the clip table, and an id without an entry
 * plays nothing. Tweened fades change the volume and share the one handle `fade`, while the
 * settings only change mute, so a fade and a setting do not overwrite each other.
 * AudioSettingInterface passes a choice on to these sources, to the SoundSFX pool and to the
 * hooks.
 */
#include "core/sound/audio.h"

#include "core/hooks.h"
#include "core/save/secure_prefs.h"
#include "core/sound/sound_sfx.h"
#include "engine/data/preferences.h"
#include "engine/data/resources.h"
#include "engine/scene/scenes.h"

namespace plum {

namespace {

/// Each setting is stored under two keys: start-up and the level read the secure one, the settings popup the
/// plain one.
struct SwitchKeys {
    const char* secure;
    const char* plain;
};

constexpr SwitchKeys kMusicKeys{"isBGM", "music_enabled"};
constexpr SwitchKeys kEffectKeys{"isEffect", "sfx_enabled"};

void Store(SwitchKeys keys, bool on) {
    SecurityPlayerPrefs::SetBool(keys.secure, on);
    PlayerPreferences().SetInt(keys.plain, on);
    PlayerPreferences().Save();
}

AudioClip ClipOf(AudioClipId key) {
    const auto& clips = Asset<AudioClipTable>().data;
    const auto entry = clips.find(key);
    if (entry == clips.end()) {
        LogWarning("Audio Clip key {} is not exist", EnumName(key));
        return {};
    }
    return entry->second;
}

} // namespace

void AudioManager::OnCreate() {
    ComponentSingleton::OnCreate();
    // A second copy is about to be destroyed, so it must not add sources or listen for scene
    // changes.
    if (!IsInstance()) {
        return;
    }

    effectsSource = Owner()->AddComponent<AudioSource>();
    musicSource = Owner()->AddComponent<AudioSource>();
    musicSource->loop = true;

    // A scene change kills all tweens, which would leave the music half faded.
    GameScenes().leaving.Add(this, [this] { fade.Complete(); });
}

void AudioManager::Play_SFX(AudioClipId key) {
    Instance().PlaySFX(key);
}

void AudioManager::PlaySFX(AudioClipId key) {
    PlaySFX(ClipOf(key));
}

void AudioManager::PlaySFX(AudioClip clip) {
    PlaySFX(effectsSource, clip);
}

void AudioManager::PlaySFX(AudioSource* source) {
    source->Play();
}

void AudioManager::PlaySFX(AudioSource* source, AudioClip clip) {
    if (clip) {
        source->PlayOneShot(clip);
    }
}

void AudioManager::StopEffect() {
    effectsSource->Stop();
}

void AudioManager::PlayMusic(AudioClipId key, bool forceReplay) {
    PlayMusic(ClipOf(key), forceReplay);
}

void AudioManager::PlayMusic(AudioClip clip, bool forceReplay) {
    // Without `forceReplay`, a different clip is ignored too while music is playing.
    if (clip && (forceReplay || !musicSource->IsPlaying())) {
        musicSource->clip = clip;
        musicSource->Play();
    }
}

void AudioManager::StopMusic() {
    musicSource->Stop();
}

void AudioManager::SetMusicEnable(bool on) {
    musicSource->mute = !on;
}

void AudioManager::SetEffectEnable(bool on) {
    effectsSource->mute = !on;
}

Tween AudioManager::CrossOut(float duration, bool stop) {
    const Tween fadeOut = FadeMusic(0, duration);
    if (stop) {
        fadeOut.OnComplete([this] { StopMusic(); });
    }
    return fadeOut;
}

Tween AudioManager::CrossIn(float duration) {
    // CrossOut may have stopped the source, so it has to play again before the volume rises.
    musicSource->Play();
    return FadeMusic(1, duration);
}

Tween AudioManager::FadeMusic(float volume, float duration) {
    // Ends the previous fade, so that two tweens do not pull the volume in different directions.
    fade.Kill();
    fade = TweenVolume(musicSource, volume, duration);
    return fade;
}

void AudioManager::CrossInCoroutine(float duration) {
    // This fade is a routine outside `fade`, so neither FadeMusic nor the scene change handler
    // ends it.
    StartRoutine(AudioHelper::FadeIn(musicSource, duration));
}

REGISTER_COMPONENT(AudioManager);

namespace AudioHelper {

Routine FadeIn(Ref<AudioSource> source, float fadeTime, std::function<void()> callback) {
    source->volume = 0;
    source->Play();
    while (source->volume < 1) {
        co_await NextFrame();
        // With a fade time of 2 and frames of 0.5 seconds, each frame adds 0.25 and four frames
        // reach 1. The cap keeps a long last frame from overshooting.
        source->volume = std::min(1.0f, source->volume + GameClock().DeltaTime() / fadeTime);
    }
    Invoke(callback);
}

Routine FadeOut(Ref<AudioSource> source, float fadeTime, std::function<void()> callback) {
    const float startVolume = source->volume;
    while (source->volume > 0) {
        co_await NextFrame();
        // The step scales with the starting volume, so the fade takes `fadeTime` from any level:
        // from 0.8 over 2 seconds, a frame of 0.5 seconds takes off 0.2. A source that is already
        // silent skips the loop and stops at once.
        source->volume = std::max(0.0f, source->volume - startVolume * GameClock().DeltaTime() / fadeTime);
    }
    source->Stop();
    Invoke(callback);
}

} // namespace AudioHelper

namespace AudioSettingInterface {

void SetMusicEnabled(bool on) {
    AudioManager::Instance().SetMusicEnable(on);
    Hooks().musicSwitched.Raise(on);
}

void SetSFXEnabled(bool on) {
    AudioManager::Instance().SetEffectEnable(on);
    // Pooled effects do not use the AudioManager source, so they are muted separately.
    SoundSFX::SetMuted(!on);
    Hooks().effectsSwitched.Raise(on);
}

void StoreMusicEnabled(bool on) {
    Store(kMusicKeys, on);
    SetMusicEnabled(on);
}

void StoreSFXEnabled(bool on) {
    Store(kEffectKeys, on);
    SetSFXEnabled(on);
}

bool IsMusicEnabled() {
    // Only the secure key is read, and a missing or unreadable value counts as on.
    return SecurityPlayerPrefs::GetBool(kMusicKeys.secure, true);
}

bool IsSFXEnabled() {
    return SecurityPlayerPrefs::GetBool(kEffectKeys.secure, true);
}

} // namespace AudioSettingInterface

} // namespace plum
