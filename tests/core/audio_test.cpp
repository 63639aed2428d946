/*
 * Plays music and effects through AudioManager and SoundSFX and checks the audio sources behind
 * them as time is stepped. The settings switches act on those same sources by muting them, so
 * playback position and source ownership carry on while the sound is off.
 */
#include "core/sound/audio.h"

#include "core/sound/sound_sfx.h"
#include "engine/audio/audio_mixer.h"
#include "engine/data/resources.h"
#include "support/game_test.h"

namespace plum {
namespace {

using SoundTest = GameTest;

TEST_F(SoundTest, EveryIdHasItsClip) {
    for (const AudioClipId id : EnumValues<AudioClipId>()) {
        AudioManager::Play_SFX(id);
    }
    EXPECT_EQ(GameAudio().Played().size(), 27u);
    EXPECT_EQ(Asset<SoundTable>().data.size(), 83u);

    // An id without a clip is logged and does not throw. An effect without one gives a null
    // source, so callers of Play must expect null.
    AudioManager::Play_SFX(static_cast<AudioClipId>(11));
    EXPECT_TRUE(WasLogged("Audio Clip key 11 is not exist"));
    EXPECT_EQ(SoundSFX::Play(SFXIndex::TextDepth), nullptr);
}

TEST_F(SoundTest, PlayingMusicIsNotRestartedUnlessForced) {
    AudioManager& audio = AudioManager::Instance();
    audio.PlayMusic(AudioClipId::DecorMusic, false);
    StepSeconds(2);
    // Switching music off does not stop it, so the position is still about 2 s after the unforced
    // call. Only the forced call goes back to 0.
    AudioSettingInterface::SetMusicEnabled(false);
    audio.PlayMusic(AudioClipId::DecorMusic, false);
    EXPECT_NEAR(audio.MusicSource().Time(), 2, 0.05);

    audio.PlayMusic(AudioClipId::DecorMusic, true);
    EXPECT_EQ(audio.MusicSource().Time(), 0);
}

TEST_F(SoundTest, FadesEndSilentOrLoud) {
    AudioManager& audio = AudioManager::Instance();
    AudioSource& music = audio.MusicSource();
    audio.PlayMusic(AudioClipId::DecorMusic, false);

    // The order matters: the first pass leaves the music running at volume 0, so the second still
    // has something to stop.
    for (const bool stop : {false, true}) {
        audio.CrossOut(1, stop);
        StepSeconds(1.1f);
        EXPECT_EQ(music.volume, 0);
        EXPECT_EQ(music.IsPlaying(), !stop);
    }

    audio.CrossInCoroutine(1);
    StepSeconds(0.5f);
    EXPECT_NEAR(music.volume, 0.5f, 0.05f);
    StepSeconds(0.6f);

    bool faded = false;
    // FadeOut runs its callback at the end of the fade and also stops the source.
    audio.StartRoutine(AudioHelper::FadeOut(&music, 1, [&] { faded = true; }));
    StepSeconds(1.1f);
    EXPECT_TRUE(faded);
    EXPECT_FALSE(music.IsPlaying());
}

TEST_F(SoundTest, CappedEffectsPlayOneAtATimeAndAllObeyTheSwitch) {
    EXPECT_TRUE(SoundSFX::PlayCap(SFXIndex::Fusion));
    EXPECT_FALSE(SoundSFX::PlayCap(SFXIndex::Fusion));
    // The cap is kept per key: the same effect under "other" may sound while the first is still
    // playing.
    EXPECT_TRUE(SoundSFX::PlayCap(SFXIndex::Fusion, "other"));
    StepSeconds(5);
    EXPECT_TRUE(SoundSFX::PlayCap(SFXIndex::Fusion));

    const AudioSource* delayed = SoundSFX::Play(SFXIndex::Collect, true, 1);
    // A source waiting for its delay is not playing yet, but it must count as taken, or this
    // effect would steal it.
    EXPECT_NE(SoundSFX::Play(SFXIndex::BuyBooster), delayed);
    EXPECT_FALSE(delayed->IsPlaying());
    StepSeconds(10);
    EXPECT_TRUE(delayed->IsPlaying());

    AudioSettingInterface::SetSFXEnabled(false);
    EXPECT_TRUE(delayed->mute);
    EXPECT_TRUE(SoundSFX::Play(SFXIndex::BuyBooster)->mute);
}

} // namespace
} // namespace plum
