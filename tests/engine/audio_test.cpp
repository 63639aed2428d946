#include "engine/audio/audio_mixer.h"
#include "engine/audio/audio_source.h"
#include "engine/audio/sound_mix.h"
#include "engine/base/files.h"
#include "engine/scene/scene_object.h"
#include "support/game_test.h"

#include <SDL.h>

#include <chrono>
#include <csignal>
#include <cstdlib>
#include <fcntl.h>
#include <sys/stat.h>
#include <thread>
#include <unistd.h>

namespace plum {
namespace {

using testing::ElementsAre;

class AudioTest : public GameTest {
protected:
    static AudioSource* NewSource(std::string_view clip, bool loop = false) {
        auto* source = SceneObject::Create("Source")->AddComponent<AudioSource>();
        source->clip = AudioClip(clip);
        source->loop = loop;
        return source;
    }

    static std::vector<StereoSample> ReadToEnd(SampleReader& reader) {
        std::vector<StereoSample> samples;
        std::array<StereoSample, 1000> block;
        while (const size_t count = reader.Read(block)) {
            samples.insert(samples.end(), block.begin(), block.begin() + count);
        }
        return samples;
    }

    /// How loud the next frame of the mix is.
    static float NextPeak(SoundMix& mix) {
        return std::ranges::max(mix.RecordFrame(), {}, &StereoSample::left).left;
    }

    /// Waits for work on other threads: steps the game in real time, for at most half a minute.
    bool Eventually(const std::function<bool()>& condition) {
        for (int attempt = 0; attempt < 3000 && !condition(); ++attempt) {
            Step();
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
        }
        return condition();
    }
};

TEST_F(AudioTest, ClipsAreFoundByNameAndAliasesShareAFile) {
    EXPECT_EQ(AudioClip("button_click").File(), AudioClip("ButtonClick").File());
    EXPECT_EQ(AudioClip("button_click").Length(), AudioClip("ButtonClick").Length());
    EXPECT_FALSE(AudioClip::Exists("combo"));

    ExpectError("no audio clip \"combo\"");
    AudioSource* source = NewSource("combo");
    source->Play();
    EXPECT_FALSE(source->IsPlaying());
}

TEST_F(AudioTest, DataNamesAClipAndAnUnknownNameKeepsTheOldOne) {
    AudioSource* source = NewSource("bomb");
    EXPECT_TRUE(FromJson(*source, *Json::Parse(R"({"clip": "line"})"), "prefab"));

    ExpectError("no audio clip \"lime\"");
    EXPECT_FALSE(FromJson(*source, *Json::Parse(R"({"clip": "lime"})"), "prefab"));
    EXPECT_EQ(source->clip.Name(), "line");
}

TEST_F(AudioTest, PlayTimeDependsOnPitchButNotOnTheTimeScale) {
    GameClock().timeScale = 0;
    AudioSource* source = NewSource("GameWin");
    for (const float pitch : {1.0f, 2.0f}) {
        source->pitch = pitch;
        source->Play();
        const double start = GameClock().RealTime();
        ASSERT_TRUE(StepUntil([&] { return !source->IsPlaying(); }));
        EXPECT_NEAR(GameClock().RealTime() - start, source->clip.Length() / pitch, kTickSeconds);
    }
}

TEST_F(AudioTest, LoopsPlayTogetherAndMuteKeepsVolumeAndPosition) {
    AudioSource* home = NewSource("DecorMusic", true);
    AudioSource* level = NewSource("clear_bgm", true);
    home->Play();
    level->Play();
    home->mute = true;
    TweenVolume(level, 0.25f, 1);

    StepSeconds(level->clip.Length() + 2);
    EXPECT_NEAR(level->Time(), 2, 0.05);
    EXPECT_NEAR(home->Time(), level->clip.Length() + 2, 0.05);
    EXPECT_EQ(home->volume, 1);
    EXPECT_FLOAT_EQ(level->volume, 0.25f);
}

TEST_F(AudioTest, OneShotsOverlapAndStopOrHidingEndsThemAll) {
    AudioSource* source = NewSource("tm");
    source->PlayOneShot(AudioClip("SpinEffect"));
    source->PlayOneShot(AudioClip("AddCoin"));
    source->Play();
    StepSeconds(3);
    EXPECT_TRUE(source->IsPlaying());
    source->Stop();
    EXPECT_FALSE(source->IsPlaying());

    source->mute = true;
    source->Play();
    source->mute = false;
    source->Owner()->SetActive(false);
    source->Play();
    EXPECT_FALSE(source->IsPlaying());
    EXPECT_THAT(GameAudio().Played(), ElementsAre("SpinEffect", "AddCoin", "tm"));
}

TEST_F(AudioTest, EveryKindOfPauseKeepsThePlaybackPosition) {
    AudioSource* source = NewSource("DecorMusic");
    std::optional<GameHold> ad;
    const std::function<void(bool)> pauses[] = {
        [&](bool on) { on ? source->Pause() : source->Play(); },
        [&](bool on) { game->SetPaused(on); },
        [&](bool on) { on ? void(ad.emplace()) : ad.reset(); },
    };

    for (const auto& pause : pauses) {
        source->Play();
        Step(30);
        pause(true);
        Step(100);
        pause(false);
        Step(30);
        EXPECT_NEAR(source->Time(), 1, 0.001);
    }
}

TEST_F(AudioTest, EveryClipHasItsLengthAndNeitherClipsNorClicks) {
    ClipDecoder decoder;
    for (const AudioClip& clip : AudioClip::All()) {
        SCOPED_TRACE(clip.Name());
        decoder.Preload(clip);
        decoder.WaitUntilDone();
        const std::unique_ptr<SampleReader> reader = decoder.Open(clip);
        ASSERT_TRUE(reader);
        const std::vector<StereoSample> samples = ReadToEnd(*reader);
        ASSERT_NEAR(samples.size() / double{kSampleRate}, clip.Length(), 0.001);

        // An effect starts and ends in silence, and music ends where it starts.
        EXPECT_NEAR(samples.front().left, samples.back().left, 0.01);
        const float peak = std::ranges::max(samples, {}, &StereoSample::left).left;
        EXPECT_THAT(peak, testing::AllOf(testing::Gt(0.045f), testing::Lt(0.6f)));

        reader->Rewind();
        const std::vector<StereoSample> again = ReadToEnd(*reader);
        EXPECT_TRUE(std::ranges::equal(again, samples, {}, &StereoSample::right, &StereoSample::right));
    }
}

TEST_F(AudioTest, AllEffectsAndTwoTunesTakeLittleMemory) {
    SoundMix& mix = GameAudio().MixWithoutCard();
    for (const char* tune : {"DecorMusic", "play_bgm1"}) {
        NewSource(tune, true)->Play();
    }
    float peak = 0;
    for (int frame = 0; frame < 3; ++frame) {
        Step();
        peak = NextPeak(mix);
    }

    EXPECT_GT(peak, 0);
    EXPECT_LT(mix.LoadedBytes(), 12'000'000u);
}

TEST_F(AudioTest, ABurstOfEqualSoundsIsHardlyLouderThanOne) {
    const auto loudness = [&](int sounds) {
        NewGame();
        SoundMix& mix = GameAudio().MixWithoutCard();
        double energy = 0;
        for (int frame = 0; frame < 60; ++frame) {
            if (frame % 2 == 0 && frame < 2 * sounds) {
                NewSource("line")->Play();
            }
            Step();
            for (const StereoSample& sample : mix.RecordFrame()) {
                energy += sample.left * sample.left;
            }
        }
        return energy;
    };

    const double one = loudness(1);
    EXPECT_GT(one, 0);
    EXPECT_LT(loudness(10), 3 * one);
}

TEST_F(AudioTest, ASoundBeginsAtOnceAndEqualOnesThatFollowKeepTheirDistance) {
    constexpr int kFrameSamples = kSampleRate / kTicksPerSecond;
    constexpr int kFramesBetween = 5;
    // The first few may each be this late: see SoundMix::StartOf.
    constexpr int kHundredthSecond = kSampleRate / 100;

    // The sample at which this one of the sounds begins, if the sound card takes 2048 at a time.
    const auto placeOf = [&](int number) {
        NewGame();
        SoundMix& mix = GameAudio().MixWithoutCard();
        // Waits until the clips are decoded.
        mix.RecordFrame();

        std::vector<StereoSample> buffer(2048);
        int taken = 0;
        for (int frame = 0; frame < 100; ++frame) {
            if (frame % kFramesBetween == 0) {
                AudioSource* source = NewSource("AddCoin");
                source->volume = frame == number * kFramesBetween ? 1 : 0;
                source->Play();
            }
            Step();
            if (frame * kFrameSamples < taken) {
                continue;
            }
            mix.Fill(buffer);
            const auto sound =
                std::ranges::find_if(buffer, [](StereoSample sample) { return sample.left != 0; });
            if (sound != buffer.end()) {
                return taken + static_cast<int>(sound - buffer.begin());
            }
            taken += std::ssize(buffer);
        }
        return -1;
    };

    int previous = placeOf(0);
    EXPECT_THAT(previous, testing::AllOf(testing::Ge(0), testing::Lt(kHundredthSecond)));
    for (int number = 1; number < 7; ++number) {
        const int place = placeOf(number);
        EXPECT_NEAR(place - previous, kFramesBetween * kFrameSamples, kHundredthSecond) << number;
        previous = place;
    }
}

TEST_F(AudioTest, ASoundThatStopsPausesOrTurnsMuteFadesOut) {
    const std::function<void(AudioSource&)> ends[] = {
        [](AudioSource& source) { source.Stop(); },
        [](AudioSource& source) { source.Pause(); },
        [](AudioSource& source) { source.mute = true; },
    };
    for (const auto& end : ends) {
        NewGame();
        SoundMix& mix = GameAudio().MixWithoutCard();
        AudioSource* source = NewSource("DecorMusic");
        source->Play();
        for (int frame = 0; frame < 60; ++frame) {
            Step();
            mix.RecordFrame();
        }

        end(*source);
        Step();
        std::vector<float> loudest;
        for (int frame = 0; frame < 5; ++frame) {
            loudest.push_back(NextPeak(mix));
        }
        EXPECT_GT(loudest.front(), 0);
        EXPECT_EQ(loudest.back(), 0);
    }
}

/// Plays on a real device: SDL's "disk" driver writes to a file what a sound card would get.
class AudioDeviceTest : public AudioTest {
protected:
    AudioDeviceTest() { UseCard(recording); }

    ~AudioDeviceTest() override {
        unsetenv("SDL_AUDIODRIVER");
        unsetenv("SDL_DISKAUDIOFILE");
    }

    void StartWithDriver(const char* driver) {
        setenv("SDL_AUDIODRIVER", driver, 1);
        options.headless = false;
        NewGame();
    }

    /// Takes effect when the game opens its sound card the next time.
    static void UseCard(const std::string& file) {
        setenv("SDL_DISKAUDIOFILE", file.c_str(), 1);
        // An SDL 2 that stands on SDL 3 reads the environment only once.
        SDL_SetHintWithPriority("SDL_AUDIO_DISK_OUTPUT_FILE", file.c_str(), SDL_HINT_OVERRIDE);
    }

    void LeaveAndReturn() {
        game->SetPaused(true);
        game->SetPaused(false);
        Step();
    }

    /// Whether the last fifth of a second that the card got is digital silence.
    bool IsSilent() const {
        constexpr size_t kBytes = kSampleRate * sizeof(StereoSample) / 5;
        const std::string bytes = files::Read(recording).value_or("");
        return bytes.size() < kBytes || bytes.find_first_not_of('\0', bytes.size() - kBytes) == bytes.npos;
    }

    const std::string recording = options.dataFolder + ".raw";
    const std::string refusedCard = "/no/such/folder";
};

TEST_F(AudioDeviceTest, TheSoundCardFollowsPlayMuteAndDestruction) {
    StartWithDriver("disk");
    AudioSource* source = NewSource("line", true);
    const std::pair<std::function<void()>, bool> silentAfter[] = {
        {[&] { source->Play(); }, false},
        {[&] { source->mute = true; }, true},
        {[&] { source->mute = false; }, false},
        {[&] { source->Owner()->Destroy(); }, true},
    };

    for (const auto& step : silentAfter) {
        step.first();
        ASSERT_TRUE(Eventually([&] { return IsSilent() == step.second; })) << "step " << &step - silentAfter;
    }
}

TEST_F(AudioDeviceTest, TheSoundCardSleepsWhileTheGameIsPaused) {
    StartWithDriver("disk");
    NewSource("DecorMusic", true)->Play();
    ASSERT_TRUE(Eventually([&] { return !IsSilent(); }));

    game->SetPaused(true);
    const size_t size = files::Read(recording)->size();
    std::this_thread::sleep_for(std::chrono::milliseconds(200));
    EXPECT_EQ(files::Read(recording)->size(), size);

    game->SetPaused(false);
    EXPECT_TRUE(Eventually([&] { return files::Read(recording)->size() != size && !IsSilent(); }));
}

TEST_F(AudioDeviceTest, ASoundCardThatIsTakenAfterAPauseIsLoggedAndTriedAgainAfterTheNext) {
    StartWithDriver("disk");
    NewSource("DecorMusic", true)->Play();
    Step();

    UseCard(refusedCard);
    LeaveAndReturn();
    EXPECT_TRUE(WasLogged("Playing without sound"));

    UseCard(recording);
    LeaveAndReturn();
    EXPECT_TRUE(Eventually([&] { return !IsSilent(); }));
}

TEST_F(AudioDeviceTest, WhatEndsWhileTheSoundCardIsGoneIsNotHeardLater) {
    StartWithDriver("disk");
    AudioSource* source = NewSource("line");
    source->Play();
    UseCard(refusedCard);
    LeaveAndReturn();
    ASSERT_TRUE(Eventually([&] { return !source->IsPlaying(); }));
    constexpr int kLastFade = 10;
    Step(kLastFade);

    UseCard(recording);
    LeaveAndReturn();
    ASSERT_TRUE(Eventually([&] { return files::Read(recording).value_or("").size() > 100'000; }));
    EXPECT_EQ(files::Read(recording)->find_first_not_of('\0'), std::string::npos);
}

TEST_F(AudioDeviceTest, ASoundCardThatGoesAwayDuringPlayIsReplaced) {
    SDL_version version;
    SDL_GetVersion(&version);
    if (version.patch >= 50) {
        GTEST_SKIP() << "This SDL 2 stands on SDL 3, which looks for another card by itself.";
    }

    // A pipe refuses the sound once nobody reads it.
    const std::string pipe = options.dataFolder + ".pipe";
    ASSERT_EQ(mkfifo(pipe.c_str(), S_IRWXU), 0);
    std::signal(SIGPIPE, SIG_IGN);
    const int reader = open(pipe.c_str(), O_RDONLY | O_NONBLOCK);
    UseCard(pipe);
    StartWithDriver("disk");
    NewSource("DecorMusic", true)->Play();
    UseCard(refusedCard);
    close(reader);
    ASSERT_TRUE(Eventually([&] { return WasLogged("Playing without sound"); }));

    UseCard(recording);
    EXPECT_TRUE(Eventually([&] { return !IsSilent(); }));
}

TEST_F(AudioDeviceTest, AMissingSoundCardIsLoggedAndTheGameContinues) {
    StartWithDriver("none");
    AudioSource* source = NewSource("line");
    source->Play();
    Step();

    EXPECT_TRUE(WasLogged("Playing without sound"));
    EXPECT_TRUE(source->IsPlaying());
}

} // namespace
} // namespace plum
