// The collector, the season pass and the rankings as a player meets them: by taps and won levels alone.

#include "engine/graphics/label.h"
#include "events/collector/collector.h"
#include "events/event_test.h"
#include "events/season_pass/season_pass.h"

namespace plum {
namespace {

using enum PopupType;

class TrackJourneyTest : public EventTest {
protected:
    /// At home, one win away from the level that this remote value names.
    void StartBeforeUnlocking(std::string_view unlockLevel, const Prepare& prepare) {
        ChangeServices(fmt::format(R"({{"remoteValues": {{"{}": {}}}}})", unlockLevel, kLevel + 1));
        StartAtHome(prepare);
    }

    void WinFromHome() {
        WaitForHome();
        driver.Press("Play");
        WinLevel();
    }

    void GoHomeAndCollect() {
        driver.Press("PopupGameStart/Close");
        WaitFor(PopupReward);
        Collect();
        WaitForHome();
    }

    void SeeIntroduction(PopupType popup) {
        WaitFor(popup);
        driver.Press("Continue");
        Close(popup);
    }
};

TEST_F(TrackJourneyTest, TheCollectorRunsFromItsIntroductionToTheNextEvent) {
    StartBeforeUnlocking("levelUnlockCollector",
                         [](PlayerData& player) { player.collectorData.isIntroduce = false; });
    WinFromHome();
    SeeIntroduction(PopupCollector);

    // The next level's three red pieces reach the first checkpoint.
    Collector().itemCount = 47;
    WinFromHome();
    EXPECT_GE(Collector().itemCount, 50);
    EXPECT_GT(Player().userMainData.dataLevel.at(2).time, 1);
    GoHomeAndCollect();

    driver.Press("collector_button");
    WaitUntilClosable(PopupCollector);
    const int coins = Player().cointCount;
    driver.Press("Checkpoint1/Prize");
    EXPECT_EQ(driver.TextOf("Wallet/Coins/Amount"), std::to_string(coins));
    Collect();
    EXPECT_EQ(Player().cointCount, coins + 100);
    EXPECT_TRUE(StepUntil([&] { return !driver.IsVisible("Wallet"); }, 2));
    Close(PopupCollector);

    driver.Press("leaderboard_button");
    StepSeconds(2);
    EXPECT_EQ(driver.TextOf("OwnRow/Score"), std::to_string(kLevel + 1));
    Close(PopupLeaderboard);

    Restart(Ending::Quit, CollectorUtility::expiredDuration);
    EXPECT_FALSE(driver.IsVisible("collector_button"));
    Restart(Ending::Quit, CollectorUtility::delayTime);
    WaitForHome();
    driver.Press("collector_button");
    EXPECT_EQ(driver.TextOf("PopupCollector/Bar"), "0/50");
}

TEST_F(TrackJourneyTest, TheSeasonPassRunsToTheNextSeasonWhileTheAccountServiceIsSilent) {
    ChangeServices(R"({"modes": {"accounts": "silent"}})");
    StartBeforeUnlocking("levelUnlockSeasonPass",
                         [](PlayerData& player) { player.seasonPassData.isIntroduce = false; });
    WinFromHome();
    SeeIntroduction(PopupSeasonPass);
    EXPECT_EQ(Season().itemCount, 0);

    WinFromHome();
    EXPECT_EQ(Season().itemCount, 1);
    GoHomeAndCollect();

    driver.Press("season_pass_button");
    WaitUntilClosable(PopupSeasonPass);
    const int coins = Player().cointCount;
    driver.Press("Tier1/Free");
    Collect();
    EXPECT_EQ(Player().cointCount, coins + 100);
    Close(PopupSeasonPass);
    EXPECT_FALSE(FindObject("season_pass_button/Badge")->IsActiveSelf());

    Restart(Ending::Quit, 7 * kSecondsPerDay);
    EXPECT_EQ(Season().itemCount, 0);
    EXPECT_EQ(FindObject("season_pass_button/CaptionText")->GetComponent<Label>()->Text(), "6d:23h");
}

TEST_F(TrackJourneyTest, AWinBelongsToTheEventsThatHaveBegunDuringItsLevel) {
    StartAtHome([](PlayerData& player) {
        player.collectorData.collectorExpiredTime = DateTimeUtility::GetUtcNow().AddMinutes(60).ToString();
        player.nextSeasonPassTime = DateTimeUtility::GetNow().AddMinutes(60).ToString();
        player.collectorData.itemCount = player.seasonPassData.itemCount = 9;
    });
    WaitForHome();
    driver.Press("Play");
    EnterLevel();

    driver.MoveClock(2 * kSecondsPerHour);
    MakeOpeningMove();
    WaitForPopup(PopupGameComplete);
    EXPECT_EQ(Collector().itemCount, 3);
    EXPECT_EQ(Season().itemCount, 1);
    EXPECT_GT(CollectorUtility::GetRemainingTimeInSeconds(), 0);
    EXPECT_GT(SeasonPassUtility::GetRemainingTimeInSeconds(), 0);
}

} // namespace
} // namespace plum
