#pragma once

#include "engine/audio/audio_clip.h"
#include "engine/scene/component.h"
#include "engine/tween/tween.h"

namespace plum {

/// Plays its own clip and, over it, any number of one-shots. Any number of sources may loop at once.
///
/// `volume` and `mute` act at any time on all that it plays; `clip`, `loop` and `pitch` are read when a sound
/// starts. It falls silent when it is hidden or destroyed, and starts nothing while hidden.
class AudioSource : public Component {
public:
    /// Starts `clip` from its beginning, or goes on where `Pause` left it.
    void Play();
    void PlayOneShot(AudioClip sound, float volumeScale = 1);
    /// Ends the clip and all one-shots.
    void Stop();
    /// Pauses the clip; one-shots play to their end.
    void Pause();

    /// Whether the clip or a one-shot is playing, even if muted. Measured in the game's real time.
    bool IsPlaying() const;
    /// Seconds into the clip; 0 when it is stopped.
    float Time() const;

    AudioClip clip;
    /// 0 to 1.
    float volume = 1;
    /// Silences the source without stopping it or changing `volume`.
    bool mute = false;
    bool loop = false;
    /// 2 is an octave higher and half as long.
    float pitch = 1;
    bool playOnShow = false;

    FIELDS(AudioSource, clip, volume, mute, loop, pitch, playOnShow);

private:
    void OnShow() override;
    void OnHide() override;
    void OnPause(bool paused) override;
};

/// From the volume the source has when the tween starts. Killed with `KillTweens(source)`.
Tween TweenVolume(AudioSource* source, float to, float seconds);

} // namespace plum
