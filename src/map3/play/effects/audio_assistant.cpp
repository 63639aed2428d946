/*
 * Plays named effects and fades between music tracks. Shot drops repeats with the help of
 * mixBuffer, which a routine started in OnCreate keeps emptying. PlayMusic and MuteButton both end
 * in CrossFade, and a new fade stops the one before it.
 */
#include "map3/play/effects/audio_assistant.h"

#include "engine/audio/audio_source.h"
#include "engine/base/lists.h"
#include "engine/base/random.h"
#include "engine/data/preferences.h"

namespace plum {

namespace {

constexpr float kMixBufferClearDelay = 0.05f;
constexpr std::string_view kMutePreference = "Mute";

} // namespace

REGISTER_COMPONENT(AudioAssistant);

void AudioAssistant::OnCreate() {
    // The order of the sources matters: the first is for music, the second for effects. With fewer
    // than two, at throws.
    const std::vector<AudioSource*> sources = Owner()->GetComponentsInChildren<AudioSource>();
    music = sources.at(0);
    sfx = sources.at(1);
    mute = PlayerPreferences().GetInt(kMutePreference) == 1;
    StartRoutine(ClearMixBuffer());
}

// Clears on a fixed beat, not per name. A name played just before a clearing can sound again right
// after it.
Routine AudioAssistant::ClearMixBuffer() {
    while (true) {
        co_await RealSeconds(kMixBufferClearDelay);
        mixBuffer.clear();
    }
}

void AudioAssistant::Shot(const std::string& clip) {
    const auto clips = data.find(clip);
    if (clips == data.end() || clips->second.empty() || Contains(mixBuffer, clip)) {
        return;
    }

    mixBuffer.push_back(clip);
    sfx->PlayOneShot(LooksRandom().Pick(clips->second));
}

void AudioAssistant::PlayMusic(const std::string& track) {
    // The empty name that MuteButton passes is not stored, so switching the music on again finds
    // the last track.
    if (!track.empty()) {
        currentTrack = track;
    }

    AudioClip clip;
    if (track == "Menu") {
        clip = menuMusic;
    } else if (track == "Field") {
        clip = fieldMusic;
    }
    fade.Stop();
    fade = StartRoutine(CrossFade(clip));
}

Routine AudioAssistant::CrossFade(AudioClip clip) {
    // Without a clip there is nothing to fade out, so the level starts at 0.
    for (float level = music->clip ? 1 : 0; level > 0; level -= kTickSeconds) {
        music->volume = level * musicVolume;
        co_await NextFrame();
    }

    music->Stop();
    music->clip = clip;
    // The clip is set even when muted, but not started.
    if (!clip || mute) {
        co_return;
    }

    music->Play();
    for (float level = 0; level < 1; level += kTickSeconds) {
        music->volume = level * musicVolume;
        co_await NextFrame();
    }
    // The loop ends before it sets a level of 1, so the full volume is set here.
    music->volume = musicVolume;
}

void AudioAssistant::MuteButton() {
    mute = !mute;
    PlayerPreferences().SetInt(kMutePreference, mute ? 1 : 0);
    PlayerPreferences().Save();
    PlayMusic(mute ? "" : currentTrack);
}

} // namespace plum
