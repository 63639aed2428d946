#pragma once

#include "core/singleton.h"
#include "engine/audio/audio_clip.h"
#include "engine/tween/tween.h"
#include "match3/engine/level_view.h"

#include <map>

namespace plum {

class AudioSource;

/// One clip of the level's sound, and the sources it may play on.
struct Sound {
    /// Plays on the first free source, at most once a frame. When all sources are busy, a looping sound gets
    /// a new one under `host`.
    void Play(bool loop, float volume);
    void BGMStop();
    void SetSpeed(float speed);

    AudioClip Clip;
    std::vector<Ref<AudioSource>> List_Source;
    Ref<AudioSource> PlayAudio;
    Ref<SceneObject> host;
    double Nowtime = -1;
};

namespace pandrel {

/// Plays a level's sound effects by name, and one music track. It ends with its scene; without one, the
/// static calls do nothing. Its two switches follow the player's sound settings.
class SoundManager : public Singleton<SoundManager> {
public:
    static constexpr auto kPrefab = "level/sound";

    /// An unknown name stays silent.
    static void PlayEffect(std::string_view name, bool loop = false, float volume = 1);
    /// With `useFade`, the old track fades out in half a second, and the new one then fades in as long.
    static void PlayBGM(std::string_view name, bool loop, bool useFade, float volume = 1);
    static void StopBGM(bool useFade, float fadeTime = 0.5f);

    /// Hides the sources that are silent.
    void SoundUpdate();
    /// Has all its clips decoded ahead of their first play.
    void PreLoadAudioData() const;

    bool isBGM = true;
    bool isEffect = true;
    bool isBGMPlaying = false;
    bool isFading = false;
    Sound* curBGM = nullptr;

private:
    /// What the board's rules call.
    struct Voice : Object, LevelSound {
        void PlayEffect(std::string_view name, float volume) override;
        void PlayBGM(std::string_view name) override;
        void StopBGM() override;
    };

    void OnCreate() override;

    Sound* Find(std::string_view name);
    void StartTrack(Sound* track, bool loop, float volume);
    void StopTrack();
    void FadeTo(Sound* next, bool loop, float volume);

    int MaxSound = 30;
    std::vector<AudioClip> List_Sound;

    FIELDS(SoundManager, MaxSound, List_Sound);

    std::map<std::string, Sound, std::less<>> Dic_Sound;
    std::vector<Ref<AudioSource>> AudioObjs;
    Tween fade;
    Voice voice;
};

} // namespace pandrel

} // namespace plum
