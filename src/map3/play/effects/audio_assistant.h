#pragma once

#include "core/singleton.h"
#include "engine/audio/audio_clip.h"
#include "engine/scene/binding.h"

#include <map>
#include <string>
#include <vector>

namespace plum {

class AudioSource;

/// A small sound player of the map engine's own, for an object with two audio sources: music and effects.
/// No scene uses it: the board plays its sounds through `SoundSFX`.
class AudioAssistant : public OptionalSingleton<AudioAssistant> {
public:
    /// The one that was created last, or null.
    static AudioAssistant* Main() { return Instance(); }

    /// Plays one of the clips of that name, unless the name has sounded in the last 0.05 s.
    void Shot(const std::string& clip);
    /// Fades over to "Menu" or "Field", and to silence for any other name.
    void PlayMusic(const std::string& track);
    /// Switches the music off or on, and stores that.
    void MuteButton();

    float musicVolume = 1;
    bool mute = false;
    AudioClip menuMusic;
    AudioClip fieldMusic;
    /// The clips of each sound's name, such as "ChipCrush" or "SwapFailed".
    std::map<std::string, std::vector<AudioClip>> data;

    FIELDS(AudioAssistant, data, menuMusic, fieldMusic, musicVolume);

private:
    void OnCreate() override;

    Routine ClearMixBuffer();
    Routine CrossFade(AudioClip clip);

    Ref<AudioSource> music;
    Ref<AudioSource> sfx;
    std::string currentTrack;
    /// The names that have sounded since it was last emptied.
    std::vector<std::string> mixBuffer;
    RoutineHandle fade;
};

} // namespace plum
