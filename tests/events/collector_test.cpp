#include "events/collector/collector.h"

#include "engine/audio/audio_mixer.h"
#include "engine/ui/slider.h"
#include "events/event_test.h"
#include "shop/rewards/reward_popup.h"
#include "ui/popup/popup_system.h"

#include <set>

namespace plum {
namespace {

using namespace CollectorUtility;
using testing::ElementsAre;

constexpr PopupType kPopup = PopupType::PopupCollector;

class CollectorTest : public EventTest {
protected:
    void SetUp() override {
        Start();
        ASSERT_TRUE(Available());
    }

    static void Win(int items) {
        Collector().itemCountTmp = items;
        Player().OnGameWin();
    }

    static void EndIn(double seconds) {
        Collector().collectorExpiredTime = DateTimeUtility::GetUtcNow().AddSeconds(seconds).ToString();
    }
};

TEST_F(CollectorTest, CountsMapToPlacesOnTheTrack) {
    const struct {
        int count;
        int packIndex;
        float share;
        const char* text;
    } cases[] = {
        {0, -1, 0, "0/50"},           {25, -1, 0.025f, "25/50"},     {50, 0, 0.05f, "0/100"},
        {100, 0, 0.075f, "50/100"},   {150, 1, 0.1f, "0/350"},       {10999, 18, 1, "1499/1500"},
        {11000, -2, 1, "1500/11000"}, {22000, -2, 2, "12500/11000"},
    };

    for (const auto& expected : cases) {
        SCOPED_TRACE(expected.count);
        EXPECT_EQ(GetPackIndex(expected.count), expected.packIndex);
        EXPECT_NEAR(ProgressValue(expected.count), expected.share, 1e-4f);
        EXPECT_EQ(CountText(expected.count), expected.text);
    }
}

TEST_F(CollectorTest, OnlyPlainPiecesOfItsColourInWonLevelsCount) {
    CollectItem(ItemType::Normal, ColorType::BLUE);
    CollectItem(ItemType::Bomb, ColorType::RED);
    Player().OnGameWin();
    EXPECT_FALSE(Collector().sliderCanMove);

    CollectItem(ItemType::Normal, ColorType::RED);
    ResetItemCount();
    CollectItem(ItemType::Normal, ColorType::RED);
    EXPECT_EQ(Collector().itemCount, 0);
    Player().OnGameWin();
    EXPECT_EQ(Collector().itemCount, 1);
    EXPECT_TRUE(Collector().sliderCanMove);
}

TEST_F(CollectorTest, NothingHappensBelowTheUnlockLevel) {
    Collector() = {};
    Player().match3Data.level = 13;
    CollectItem(ItemType::Normal, ColorType::RED);

    EXPECT_FALSE(Available());
    EXPECT_EQ(Collector().itemCountTmp, 0);
    EXPECT_EQ(Collector().collectorExpiredTime, "");
}

TEST_F(CollectorTest, AnEventIsFollowedByAPauseAndThenByANewOne) {
    Win(70);
    driver.MoveClock(expiredDuration - 10);
    EXPECT_NEAR(GetRemainingTimeInSeconds(), 10, 1);

    driver.MoveClock(delayTime);
    EXPECT_FALSE(Available());
    EXPECT_EQ(Collector().itemCount, 70);

    driver.MoveClock(11);
    EXPECT_EQ(GetRemainingTimeInSeconds(), expiredDuration);
    EXPECT_EQ(Collector().itemCount, 0);
    EXPECT_TRUE(Collector().isIntroduce);

    Win(70);
    driver.MoveClock(-30 * kSecondsPerDay);
    EXPECT_EQ(GetRemainingTimeInSeconds(), expiredDuration) << "it began while the clock was ahead";
    EXPECT_EQ(Collector().itemCount, 70);

    std::set<ColorType> colors;
    for (int event = 0; event < 60; ++event) {
        Collector().collectorExpiredTime = "unreadable";
        EXPECT_TRUE(Available());
        colors.insert(Collector().colorType);
    }
    EXPECT_THAT(colors, ElementsAre(ColorType::RED, ColorType::YELLOW, ColorType::GREEN, ColorType::BLUE));
}

TEST_F(CollectorTest, TheOpeningContinuesHoweverTheIntroductionIsClosed) {
    for (const bool byButton : {true, false}) {
        Collector().isIntroduce = false;
        OpenPopup(kPopup);
        driver.Until("Continue");
        EXPECT_TRUE(Collector().isIntroduce);

        byButton ? driver.Tap("Continue") : TapOutside();
        Close(kPopup);
        EXPECT_EQ(Top(), PopupType::None);
    }
}

TEST_F(CollectorTest, NewItemsUnlockCheckpointsOneAfterAnother) {
    Win(600);
    OpenPopup(kPopup);
    EXPECT_EQ(driver.TextOf("Bar"), "0/50");

    ASSERT_TRUE(StepUntil([] { return IsReady("Checkpoint1"); }));
    EXPECT_FALSE(IsReady("Checkpoint2"));
    TapOutside();
    driver.Tap("Checkpoint1/Prize");
    EXPECT_EQ(Top(), kPopup) << "neither closing nor claiming is allowed yet";
    EXPECT_TRUE(IsReady("Checkpoint1"));

    WaitUntilClosable(kPopup);
    EXPECT_TRUE(IsReady("Checkpoint3"));
    EXPECT_FALSE(IsReady("Checkpoint4"));
    EXPECT_EQ(GameAudio().TimesPlayed("Purchased"), 3);
    EXPECT_EQ(driver.TextOf("Bar"), "100/200");
    EXPECT_EQ(Collector().claimedItemCount, 600);
    EXPECT_EQ(Collector().claimedPackIndex, 2);
    EXPECT_FALSE(Collector().sliderCanMove);
}

TEST_F(CollectorTest, TheBarIsEmptyOnACheckpointAndFullAtTheEndOfTheTrack) {
    for (const auto& [count, fill] : {std::pair{1000, 0.0f}, {1800, 0.0f}, {3000, 0.0f}, {12000, 1.0f}}) {
        Win(count - Collector().itemCount);
        Open(kPopup);
        EXPECT_EQ(FindObject("PopupCollector/Bar")->GetComponent<Slider>()->Value(), fill) << count;
        Close(kPopup);
    }

    Win(5);
    OpenPopup(kPopup);
    EXPECT_TRUE(IsReady("Checkpoint20"));
    driver.Press("PopupCollector/Close", 5);
}

TEST_F(CollectorTest, APrizeIsPaidOnceEvenIfTheGameIsKilled) {
    Win(60);
    Open(kPopup);
    const int coins = Player().cointCount;
    driver.Press("Checkpoint1/Prize");
    EXPECT_EQ(Top(), PopupType::PopupReward);

    NewGame(Ending::Kill);
    StartServices();
    EXPECT_EQ(Player().cointCount, coins + 100);
    EXPECT_FALSE(IsClaimable());
    EXPECT_FALSE(Claim(Player().collectorData, 0));
    EXPECT_FALSE(Claim(Player().collectorData, 1));
}

TEST_F(CollectorTest, AnAdStartsANewEventOnlyWhenWatchedAndNothingIsToBeClaimed) {
    Win(60);
    EndIn(500);
    Open(kPopup);
    EXPECT_FALSE(driver.IsVisible("Restart"));
    driver.Press("Checkpoint1/Prize");
    Collect();

    driver.Press("Restart");
    LeaveRewardedAdEarly();
    EXPECT_EQ(Collector().itemCount, 60);

    driver.Press("Restart");
    ShowRewards({{RewardType::CurrencyGem, 5}});
    WatchRewardedAd();
    Collect();
    WaitUntilClosable(kPopup);
    EXPECT_EQ(driver.TextOf("Bar"), "0/50");
    EXPECT_GT(GetRemainingTimeInSeconds(), expiredDuration - 60);
    Close(kPopup);
    EXPECT_EQ(Top(), PopupType::None);
}

TEST_F(CollectorTest, ALateRewardOfTheRestartTakesNothingThatWasCollectedSince) {
    NewGame();
    Start([](PlayerData&) { ScriptedKit::Install(); });
    Win(30);
    Open(kPopup);
    const auto ad = WatchInVain([this] { driver.Press("Restart"); });
    Close(kPopup);

    Win(30);
    ad->reward("prize");
    Step();
    EXPECT_EQ(Collector().itemCount, 60);
    EXPECT_TRUE(IsClaimable());
}

TEST_F(CollectorTest, ThePopupClosesWithItsEventBelowAReward) {
    Win(60);
    EndIn(10);
    Open(kPopup);
    ShowRewards({{RewardType::CurrencyGem, 5}});

    EXPECT_TRUE(StepUntil([] { return !PopupSystem::Instance().FindPopup(kPopup); }, 10));
    Collect();
    EXPECT_EQ(Top(), PopupType::None);
    EXPECT_EQ(Collector().itemCount, 0);
    EXPECT_FALSE(Available());
}

TEST_F(CollectorTest, ResumingIntoTheNextEventClosesThePopup) {
    Win(60);
    Open(kPopup);

    driver.Pause();
    driver.MoveClock(expiredDuration + delayTime);
    driver.Resume();
    StepSeconds(0.3f);
    EXPECT_EQ(Top(), PopupType::None);
    EXPECT_TRUE(Available());
    EXPECT_TRUE(Collector().claimedPacks.empty());
}

TEST_F(CollectorTest, ClosingThePopupRefreshesTheButtonAndLeavesOtherTweensRunning) {
    Win(25);
    const SceneObject* button = Instantiate("home/collector_button");
    EXPECT_TRUE(button->Find("Badge")->IsActiveSelf());
    EXPECT_EQ(button->GetComponentInChildren<Slider>()->Value(), 0.5f);

    Open(kPopup);
    const Tween counting = DelayedCall(button, 60, [] {});
    Close(kPopup);
    EXPECT_FALSE(button->Find("Badge")->IsActiveSelf());
    EXPECT_TRUE(counting.IsActive());
}

TEST_F(CollectorTest, DamagedCollectorDataIsRepairedOnLoading) {
    Win(200);
    Collector().claimedItemCount = 9000;
    Collector().claimedPackIndex = 77;
    Season().itemCount = 500;
    Season().claimedPackIndex = -9;
    PopupSystem::Instance().Save();

    NewGame(Ending::Kill);
    StartServices();
    EXPECT_EQ(Collector().claimedItemCount, 200);
    EXPECT_EQ(Collector().claimedPackIndex, 1);
    EXPECT_EQ(Season().itemCount, 169);
    EXPECT_EQ(Season().claimedPackIndex, -1);
}

} // namespace
} // namespace plum
