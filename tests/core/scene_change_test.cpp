#include "core/hooks.h"
#include "core/scenes/loading_screen.h"
#include "core/sound/audio.h"
#include "harness/core_test.h"

namespace plum {
namespace {

using testing::ElementsAre;

class SceneChangeTest : public CoreTest {
protected:
    SceneChangeTest() {
        GameScenes().LoadNow(kHome);
        Hooks().loadingScreenShown.Add(nullptr, [this] { Note("hide banner"); });
        Hooks().loadingScreenHidden.Add(nullptr,
                                        [this](const std::string& scene) { Note("banner " + scene); });
    }

    void Note(const std::string& what) {
        story.push_back(fmt::format("{:.1f} {} in {}", GameClock().Time(), what, GameScenes().ActiveName()));
    }

    std::vector<std::string> story;
};

TEST_F(SceneChangeTest, ActionsRunBeforeTheLoadingScreenClosesAndAfterItOpens) {
    LoadSceneUtility::LoadScene(kLevel, [this] { Note("before"); }, [this] { Note("after"); });
    EXPECT_EQ(LoadSceneUtility::CurrentSceneName(), kLevel);

    StepSeconds(0.7f);
    EXPECT_EQ(FindObject("LeftCurtain")->position.x, 0);
    EXPECT_EQ(GameScenes().ActiveName(), kHome);

    WaitForScene(kLevel);
    EXPECT_THAT(story, ElementsAre("0.0 hide banner in HomeDesignScene", "0.0 before in HomeDesignScene",
                                   "1.3 banner Threematch in Threematch", "1.3 after in Threematch"));
}

TEST_F(SceneChangeTest, OldTweensArePausedAndKilledButThoseOfTheActionsRun) {
    SceneObject* kept = SceneObject::Create("Kept");
    kept->KeepAcrossScenes();
    const Tween old = TweenRotate(kept, 90, 10);

    LoadSceneUtility::LoadScene(
        kLevel, [kept] { TweenScale(kept, 2, 0.5f); }, [kept] { TweenLocalMoveX(kept, 7, 0.2f); });
    StepSeconds(2);

    EXPECT_FALSE(old.IsActive());
    EXPECT_EQ(kept->rotation, 0);
    EXPECT_EQ(kept->scale.x, 2);
    EXPECT_EQ(kept->position.x, 7);
}

TEST_F(SceneChangeTest, TheMusicFadesOutEvenWhenLoadingIsQuick) {
    AudioManager& audio = AudioManager::Instance();
    audio.PlayMusic(AudioClipId::DecorMusic, false);

    LoadSceneUtility::LoadScene(kLevel, [&] { audio.CrossOut(1, false); });
    WaitForScene(kLevel);
    EXPECT_EQ(audio.MusicSource().volume, 0);
}

TEST_F(SceneChangeTest, AChangeMayFollowAtOnceAndAFaultyActionStopsNothing) {
    ExpectError("broken");
    LoadSceneUtility::LoadScene(
        kLevel, [] { throw std::runtime_error("broken"); }, [] { LoadSceneUtility::LoadScene(kHome); });

    StepSeconds(1.5f);
    EXPECT_EQ(GameScenes().ActiveName(), kLevel);
    EXPECT_TRUE(LoadSceneUtility::IsChanging());
    WaitForScene(kHome);
}

TEST_F(SceneChangeTest, TheAdOverlayEndsWithTheAdOrAfterFourSeconds) {
    LoadingScreenController& screen = LoadSceneManager::Instance().LoadingScreen();

    screen.LoadAds();
    StepSeconds(3.9f);
    EXPECT_TRUE(driver.IsVisible("AdOverlay"));
    StepSeconds(0.2f);
    EXPECT_FALSE(driver.IsVisible("AdOverlay"));

    screen.LoadAds();
    KQEventDispatcher::Notify(KQEventId::ShowingAds);
    EXPECT_FALSE(LoadSceneUtility::IsChanging());
}

} // namespace
} // namespace plum
