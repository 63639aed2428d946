/*
 * Checks how a level's effects and music play, by counting plays in the game's audio and reading
 * the manager's state. Make builds a SoundManager from JSON; sounds are then requested through
 * calls that name no manager, so one has to exist first. The tests step time by hand, which lets
 * them look at a fade halfway.
 */
#include "match3/scene/level_sound.h"

#include "core/save/secure_prefs.h"
#include "engine/audio/audio_mixer.h"
#include "engine/audio/audio_source.h"
#include "engine/data/json.h"
#include "support/game_test.h"

namespace plum {
namespace {

using pandrel::SoundManager;

class LevelSoundTest : public GameTest {
protected:
    static SoundManager& Make(int sources = 30) {
        // Doubled braces are fmt's escapes for single ones, so only the innermost pair takes the
        // number.
        const std::string node =
            fmt::format(R"({{"prefab": "level/sound", "SoundManager": {{"MaxSound": {}}}}})", sources);
        return *InstantiateNode(*Json::Parse(node))->GetComponent<SoundManager>();
    }

    static int Played(std::string_view name) { return GameAudio().TimesPlayed(name); }
};

TEST_F(LevelSoundTest, AnEffectPlaysOnceAFrameWhileEffectsAreOn) {
    SoundManager& sound = Make();
    PlayLevelSound(LevelClip::LineShot);
    PlayLevelSound(LevelClip::LineShot);
    SoundManager::PlayEffect("no such sound");
    Step();
    PlayLevelSound(LevelClip::LineShot);
    Step();
    sound.isEffect = false;
    PlayLevelSound(LevelClip::LineShot);
    // Two requests in the first frame count as one play, the next frame adds one, and the request
    // with effects off adds none: 1 + 1 + 0 = 2.
    EXPECT_EQ(Played("line"), 2);
}

TEST_F(LevelSoundTest, EveryClipThatTheCodeNamesCanBePlayed) {
    const std::vector<LevelClip> clips = EnumValues<LevelClip>();
    // No time passes in the loop, so earlier clips may still hold their sources; one source per
    // clip keeps the last ones from being dropped.
    Make(static_cast<int>(clips.size()));

    for (const LevelClip clip : clips) {
        PlayLevelSound(clip);
        EXPECT_EQ(Played(FileNameOf(clip)), clip == LevelClip::None ? 0 : 1) << EnumName(clip);
    }
}

TEST_F(LevelSoundTest, WithAllSourcesBusyOnlyALoopingSoundGetsANewSource) {
    Make(1);
    SoundManager::PlayEffect("line");
    SoundManager::PlayEffect("bomb");
    SoundManager::PlayBGM("play_bgm1", true, false);
    EXPECT_EQ(Played("bomb"), 0);
    EXPECT_EQ(Played("play_bgm1"), 1);
}

TEST_F(LevelSoundTest, MusicFadesFromOneTrackToTheNext) {
    const SoundManager& sound = Make();
    SoundManager::PlayBGM("play_bgm2", true, false);
    // Asking for the track that is already playing must not start a fade, even with the fade flag
    // set.
    SoundManager::PlayBGM("play_bgm2", true, true);
    EXPECT_FALSE(sound.isFading);

    SoundManager::PlayBGM("play_bgm1", true, true);
    // The old track fades out before the new one takes over: at 0.4 s it is still current, at 1.1
    // s the new one is at full volume.
    StepSeconds(0.4f);
    EXPECT_EQ(sound.curBGM->Clip.Name(), "play_bgm2");
    EXPECT_LT(sound.curBGM->PlayAudio->volume, 0.5f);
    StepSeconds(0.7f);
    EXPECT_EQ(sound.curBGM->Clip.Name(), "play_bgm1");
    EXPECT_EQ(sound.curBGM->PlayAudio->volume, 1);
    EXPECT_FALSE(sound.isFading);
}

TEST_F(LevelSoundTest, MusicStoppedDuringAFadeDoesNotStartAgain) {
    const SoundManager& sound = Make();
    SoundManager::PlayBGM("clear_bgm", true, true);
    SoundManager::StopBGM(false);
    // Two seconds outlast a fade, so a start still pending from it would show up as a play.
    StepSeconds(2);
    EXPECT_FALSE(sound.isBGMPlaying || sound.isFading);
    EXPECT_EQ(Played("clear_bgm"), 0);
}

TEST_F(LevelSoundTest, ANewSoundManagerStartsWithoutAFadeAndReadsTheSavedSwitches) {
    const SoundManager& first = Make();
    SoundManager::PlayBGM("play_bgm1", true, true);
    // With its tweens killed, the first manager's fade cannot finish, so a fading state carried
    // over to the second one would show.
    KillAllTweens();
    first.Owner()->Destroy();
    Step();
    PlayLevelSound(LevelClip::LineShot);

    SecurityPlayerPrefs::SetBool("isBGM", false);
    const SoundManager& second = Make();
    SoundManager::PlayBGM("play_bgm1", true, true);
    PlayLevelSound(LevelClip::LineShot);
    EXPECT_FALSE(second.isFading);
    EXPECT_EQ(Played("line"), 1);
}

TEST_F(LevelSoundTest, AFadedStopEndsTheTrackOnlyWhenItIsSilent) {
    const SoundManager& sound = Make();
    SoundManager::PlayBGM("play_bgm1", true, false);
    // Keep the source itself, because curBGM is empty once the stop is complete.
    const AudioSource* source = sound.curBGM->PlayAudio;
    sound.curBGM->SetSpeed(2);
    EXPECT_EQ(source->pitch, 2);

    SoundManager::StopBGM(true, 1);
    StepSeconds(0.5f);
    EXPECT_TRUE(source->IsPlaying());
    EXPECT_LT(source->volume, 0.6f);
    StepSeconds(0.6f);
    EXPECT_FALSE(source->IsPlaying() || sound.curBGM);
}

} // namespace
} // namespace plum
