#pragma once

#include "core/singleton.h"
#include "engine/audio/audio_source.h"

#include <functional>
#include <map>

namespace plum {

NAMED_ENUM(AudioClipId, DecorMusic = 10, ItemApply = 20, ItemSelect = 30, CoinFly = 35, CoinFlyUnlock = 38,
           PanelIn = 40, PanelOut = 50, ClickFailed = 60, BrightStart = 70, AddCoin = 80, LevelPass = 90,
           GameWin = 100, GameFail = 110, DecorComplete = 120, PopupOpen = 130, PopupClose = 140,
           DailyBonus = 150, Purchased = 160, AddGem = 170, AddReward = 180, ScrollRoomChage = 190,
           LoadingPaper = 200, PiggyBankCollect = 210, ButtonClick = 220, CollectLamp = 1483,
           SpinEffect = 1500, BingoSpinEffect = 1511);

/// Which clip each id plays.
struct AudioClipTable {
    static constexpr auto kResource = "data/audio_clips";

    std::map<AudioClipId, AudioClip> data;

    FIELDS(AudioClipTable, data);
};

/// The music of the start and home screens, and the effects of all screens and popups.
class AudioManager : public ComponentSingleton<AudioManager> {
public:
    static void Play_SFX(AudioClipId key);

    /// Effects may overlap.
    void PlaySFX(AudioClipId key);
    void PlaySFX(AudioClip clip);
    void PlaySFX(AudioSource* source);
    void PlaySFX(AudioSource* source, AudioClip clip);
    void StopEffect();

    /// Does not restart music that is already playing, unless `forceReplay` is set.
    void PlayMusic(AudioClipId key, bool forceReplay);
    void PlayMusic(AudioClip clip, bool forceReplay);
    void StopMusic();

    /// Muted music keeps playing silently. For the player's settings use `AudioSettingInterface`.
    void SetMusicEnable(bool on);
    void SetEffectEnable(bool on);

    /// Fades the music to silence. A scene change completes the fade at once.
    Tween CrossOut(float duration, bool stop);
    /// Starts the music again and fades it to full volume.
    Tween CrossIn(float duration);
    void CrossInCoroutine(float duration);

    AudioSource& MusicSource() const { return *musicSource; }

    AudioSource& EffectsSource() const { return *effectsSource; }

private:
    void OnCreate() override;
    Tween FadeMusic(float volume, float duration);

    Ref<AudioSource> effectsSource;
    Ref<AudioSource> musicSource;
    Tween fade;
};

namespace AudioHelper {

Routine FadeIn(Ref<AudioSource> source, float fadeTime, std::function<void()> callback = {});
Routine FadeOut(Ref<AudioSource> source, float fadeTime, std::function<void()> callback = {});

} // namespace AudioHelper

/// The player's two sound settings: music and effects.
namespace AudioSettingInterface {

/// Apply a setting to every sound of the game, without storing it.
void SetMusicEnabled(bool on);
void SetSFXEnabled(bool on);

/// For the settings screens: store the choice under both its keys, and apply it.
void StoreMusicEnabled(bool on);
void StoreSFXEnabled(bool on);

/// The stored values; on for a new player.
bool IsMusicEnabled();
bool IsSFXEnabled();

} // namespace AudioSettingInterface

} // namespace plum
