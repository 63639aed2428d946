#include "core/scenes/scene_loader.h"
#include "core/tables/prices.h"
#include "core/text/date_time.h"
#include "decor/dialogue/dialogue_controller.h"
#include "decor/home_test.h"
#include "decor/tutorial/tutorial_controller.h"
#include "engine/audio/audio_mixer.h"
#include "engine/data/resources.h"
#include "tools/driver/script.h"
#include "ui/popup/popup_system.h"

namespace plum {

namespace {

class FirstVisit : public HomeTest {
protected:
    static constexpr auto kTooDear =
        "A new player must be able to pay for the first purchase, or the first lesson never ends: raise "
        "startingCoins in prices.json, or lower the price of the platform in rooms/room_1.json";

    static int AfterPlatform() { return Prices::Instance().startingCoins - CostOf("platform"); }

    void TapAndHear(Vec2 place) {
        GameAudio().ForgetPlayed();
        driver.Tap(place);
        EXPECT_GT(GameAudio().TimesPlayed("ButtonClick"), 0);
    }

    void ReadDialogue(int lines) {
        for (int line = 0; line < lines; ++line) {
            WaitForWholeLine();
            TapAndHear(Vec2(540, 1000));
        }
    }

    /// Waits for advice with these words, and taps what the hand points at.
    void Follow(const std::string& words, const std::string& target) {
        ASSERT_TRUE(StepUntil([&] {
            return driver.IsVisible("Advice") && driver.TextOf("Advice").find(words) != std::string::npos;
        })) << words;
        TapAndHear(driver.MiddleOf(driver.Find(target)));
    }

    void WinLevel() {
        for (int turn = 0; turn < 60; ++turn) {
            StepSeconds(0.5f);
            if (driver.CanPress("SkipPages")) {
                driver.Tap("SkipPages");
            }
            if (RunScriptLine("bot 1").ends_with("won\n")) {
                return;
            }
        }
        FAIL() << "the first level was not won";
    }

    void StartAtLevel15() {
        resources::Override("data/progression", R"({"headStartBoosters": [5, 15, 17]})");
        StartHome(1, 1, [](PlayerData& player) {
            player.match3Data.level = 15;
            player.match3Data.headStartBoosterCounts[1] = 1;
            player.collectorData.isIntroduce = true;
            player.lastReceiveDailyBonusTime = DateTimeUtility::GetNow().ToString();
        });
        driver.Press("Hud/Play");
    }
};

TEST_F(FirstVisit, TheTutorialLeadsFromTheFirstDialogueThroughALevelToTheSecondPurchase) {
    StartAsNewPlayer();
    driver.Press("Play");
    WaitForScene(LoadSceneUtility::HomeDesignSceneName);
    ASSERT_GE(AfterPlatform(), 0) << kTooDear;

    ReadDialogue(4);
    Follow("floor", "platform/icon");
    Follow("just enough", "PricePanel");
    Follow("three looks", "Picker/Look2");
    Follow("Keep it", "Picker/Apply");
    EXPECT_EQ(Item("platform").Data().variantIndex, 1);
    EXPECT_EQ(Player().cointCount, AfterPlatform());

    ReadDialogue(2);
    Follow("Every level", "CurrencyBar/Coins");
    Follow("Tap Play", "Hud/Play");
    driver.Press("ButtonPlay");
    WaitForScene(LoadSceneUtility::Match3SceneName);
    WinLevel();
    driver.Press("PopupGameWin/Continue", 60);
    driver.Press("PopupGameStart/Close");

    WaitForScene(LoadSceneUtility::HomeDesignSceneName);
    EXPECT_FALSE(FindComponent<DialogueController>()->IsShowingDialogue());
    Player().AddCoin(CostOf("sofa"));
    Buy("sofa");
    EXPECT_TRUE(Item("platform").IsUnlocked());
    EXPECT_TRUE(Item("sofa").IsUnlocked());
}

TEST_F(FirstVisit, TheBackKeyNeverLeavesTheTutorialStuck) {
    const auto askToQuitAndStay = [this] {
        driver.Back();
        driver.Press("PopupQuitGame/Resume");
    };

    StartInScene(LoadSceneUtility::HomeDesignSceneName);
    ASSERT_GE(AfterPlatform(), 0) << kTooDear;

    SkipDialogue();
    for (int step = 0; step < 4; ++step) {
        askToQuitAndStay();
        driver.Until("Tutorial/Trigger");
        askToQuitAndStay();
        StepSeconds(0.5f);
        driver.Press("Tutorial/Trigger");
    }

    EXPECT_TRUE(Item("platform").IsUnlocked());
    EXPECT_EQ(Player().cointCount, AfterPlatform());

    ASSERT_TRUE(StepUntil([this] { return FindComponent<DialogueController>()->IsShowingDialogue(); }));
    SkipDialogue();
    driver.Press("Tutorial/Shade");
    // The row with Play slides away just when the tutorial is about to point at it.
    askToQuitAndStay();
    driver.Press("Tutorial/Trigger");
    EXPECT_EQ(TopPopupType(), PopupType::PopupGameStart);
}

TEST_F(FirstVisit, TheAdviceStandsStillBesideATargetThatFloats) {
    StartInScene(LoadSceneUtility::HomeDesignSceneName);
    SkipDialogue();
    driver.Until("Tutorial/Trigger");

    const Vec2 target = driver.MiddleOf("platform/icon");
    const Vec2 advice = driver.MiddleOf("Advice");
    float farthest = 0;
    for (int frame = 0; frame < 3 * kTicksPerSecond; ++frame) {
        Step();
        farthest = std::max(farthest, glm::distance(driver.MiddleOf("platform/icon"), target));
        ASSERT_EQ(driver.MiddleOf("Advice"), advice);
    }
    EXPECT_GT(farthest, 1);
}

TEST_F(FirstVisit, SkippingTheTutorialFreesTheScreen) {
    StartInScene(LoadSceneUtility::HomeDesignSceneName);
    SkipDialogue();
    driver.Until("Tutorial/Trigger");
    EXPECT_FALSE(driver.CanPress("Hud/Play"));

    FindComponent<Decor::TutorialController>()->SkipTutorial();
    driver.Until("Hud/Play");
    Order("platform");
    StepSeconds(3);
    EXPECT_FALSE(driver.IsVisible("Advice"));
}

TEST_F(FirstVisit, ANewBoosterIsExplainedOnTheStartPopup) {
    StartAtLevel15();
    driver.Until("TutorialTrigger");
    driver.Tap("Booster1");
    EXPECT_FALSE(Player().match3Data.showTutorialStartBooster[1]);

    driver.Until("TutorialTrigger");
    driver.Tap("ButtonPlay");
    WaitForScene(LoadSceneUtility::Match3SceneName);
    StepSeconds(5);
    EXPECT_TRUE(Player().match3Data.showTutorialStartBooster[1]);
    EXPECT_EQ(Player().match3Data.headStartBoosterCounts[1], 0);
}

TEST_F(FirstVisit, TheBoosterLessonEndsWithItsPopup) {
    StartAtLevel15();
    driver.Until("TutorialTrigger");
    PopupSystem::Instance().ClosePopup();
    driver.Until("Hud/Play");
    EXPECT_FALSE(Player().match3Data.showTutorialStartBooster[1]);
}

} // namespace

} // namespace plum
