#include "core/events.h"
#include "core/save/model.h"
#include "engine/tween/tween.h"
#include "events/event_test.h"
#include "events/garden/quest_rules.h"
#include "events/garden/race_rules.h"
#include "ui/popup/popup_system.h"

namespace plum {
namespace {

using namespace testing;
using enum PopupType;

class GardenScreensTest : public EventTest {
protected:
    /// Opens a map, waits, and returns the popups that opened over it.
    std::vector<PopupType> EndingsOf(PopupType map) {
        OpenPopup(map);
        std::vector<PopupType> endings;
        auto& shown = PopupSystem::Instance().ShowPopupEvent;
        const auto listener = shown.Add(nullptr, [&](PopupBase* popup) { endings.push_back(popup->type); });
        StepSeconds(15);
        shown.Remove(listener);
        return endings;
    }

    void LeaveEnding() {
        driver.Press(driver.CanPress("Collect") ? "Collect" : "Continue");
        StepSeconds(3);
        EXPECT_EQ(Top(), None);
    }
};

TEST_F(GardenScreensTest, TheQuestMapPlaysAWonLevelOnceAndCanThenBeClosed) {
    Start();
    RunQuest(1, true);
    OpenPopup(PopupGardenQuestMap);
    StepSeconds(1.5f);
    EXPECT_FALSE(PopupSystem::Instance().TopPopup()->CanClose());
    const float startX = driver.Find("Contestants/Player")->position.x;

    StepSeconds(3);
    EXPECT_FALSE(QuestRecord().questCanChange);
    EXPECT_EQ(driver.TextOf("Levels/Amount"), "1/7");
    EXPECT_THAT(driver.TextOf("Players/Amount"), MatchesRegex("[78][0-9]/100"));
    const float firstPadX = driver.Find("Stage1")->position.x;
    EXPECT_NE(startX, firstPadX);
    EXPECT_FLOAT_EQ(driver.Find("Contestants/Player")->position.x, firstPadX);

    const int left = QuestRecord().countPlayerFake;
    driver.Press("Close");
    OpenPopup(PopupGardenQuestMap);
    StepSeconds(0.5f);
    EXPECT_FLOAT_EQ(driver.Find("Contestants/Player")->position.x, firstPadX);
    EXPECT_EQ(QuestRecord().countPlayerFake, left);
    EXPECT_TRUE(driver.CanPress("Close"));
}

TEST_F(GardenScreensTest, ClosingTheQuestMapLeavesOtherAnimationsRunning) {
    Start();
    RunQuest(2);
    OpenPopup(PopupGardenQuestMap);
    int counted = 0;
    TweenInt(&PopupSystem::Instance(), 0, 500, 3, [&counted](int amount) { counted = amount; });

    driver.Press("Close");
    StepSeconds(3);
    EXPECT_EQ(Top(), None);
    EXPECT_EQ(counted, 500);
}

TEST_F(GardenScreensTest, AWonOrLostQuestOpensExactlyOneResultPopup) {
    struct Case {
        int wins;
        bool pending;
        bool givenUp;
        int secondsLeft;
        PopupType ending;
    };

    const Case cases[] = {
        {7, true, false, 600, PopupGardenQuestWin}, {7, false, false, 600, PopupGardenQuestWin},
        {7, true, false, 3, PopupGardenQuestWin},   {7, false, false, 0, PopupGardenQuestWin},
        {0, true, true, 600, PopupLoseQuest},       {4, true, true, 3, PopupLoseQuest},
        {4, false, true, 600, PopupLoseQuest},      {4, true, false, 0, PopupLoseQuest},
        {4, false, false, 0, PopupLoseQuest},       {4, false, false, 5, PopupLoseQuest},
    };

    Start();
    for (const Case& quest : cases) {
        SCOPED_TRACE(&quest - cases);
        RunQuest(quest.wins, quest.pending);
        QuestRecord().isLoseQuest = quest.givenUp;
        driver.MoveClock(kGardenSeconds - quest.secondsLeft);
        const int prize = quest.wins == 7 ? 10000 / QuestRecord().setPlayerWinCount : 0;
        const int coins = Player().cointCount;

        EXPECT_THAT(EndingsOf(PopupGardenQuestMap), ElementsAre(quest.ending));
        LeaveEnding();
        EXPECT_EQ(SavedPlayer().cointCount, coins + prize);
        EXPECT_FALSE(SavedPlayer().gardenQuestData.isStartedQuest);
    }
    EXPECT_THAT(Sent("analytics", "garden_quest_win"), SizeIs(4));
    EXPECT_THAT(Sent("analytics", "garden_quest_lose"), SizeIs(6));
}

TEST_F(GardenScreensTest, TheRankDecidesTheRacesPrizeEvenWhenTheTimeIsUp) {
    const auto stock = [] {
        const PlayerData player = SavedPlayer();
        const PlayerMatch3Data& boosters = player.match3Data;
        return std::vector{player.cointCount,
                           player.gemCount,
                           boosters.GetIngameBoosterCount(BoosterType::Hammer),
                           boosters.GetIngameBoosterCount(BoosterType::Bomb),
                           boosters.GetHeadStartBoosterCount(HeadStartBoosterType::Move),
                           boosters.GetHeadStartBoosterCount(HeadStartBoosterType::Bomb)};
    };
    const std::vector<int> gains[] = {
        {200, 20, 2, 2, 0, 0}, {100, 0, 0, 0, 1, 1}, {200, 0, 0, 0, 0, 0}, {0, 0, 0, 0, 0, 0}};

    Start();
    Model::Instance().WriteRecord();
    std::vector<int> hammerCounts;
    GlobalEvents().RegisterEvent(
        GlobalEventId::HammerChange, &PopupSystem::Instance(),
        [&](const EventArg& count) { hammerCounts.push_back(std::any_cast<int>(count)); });

    for (int rank = 1; rank <= 4; ++rank) {
        SCOPED_TRACE(rank);
        RunRace(10, {rank, 5, 5, 5, 5});
        RaceRecord().raceCanChange = rank % 2 == 0;
        RaceRecord().raceInDay = 3;
        driver.MoveClock(kGardenSeconds);
        std::vector<int> expected = stock();
        std::ranges::transform(expected, gains[rank - 1], expected.begin(), std::plus());

        EXPECT_THAT(EndingsOf(PopupGardenRaceMap),
                    ElementsAre(rank <= 3 ? PopupGardenRaceWin : PopupLoseRaceMassage));
        EXPECT_EQ(stock(), expected);
        EXPECT_FALSE(SavedPlayer().gardenRaceData.isStartedRace);
        EXPECT_EQ(SavedPlayer().gardenRaceData.raceInDay, 2);
        LeaveEnding();
    }
    EXPECT_THAT(hammerCounts, ElementsAre(stock()[2]));
    EXPECT_THAT(Sent("analytics", "garden_race_win_rank_2"), SizeIs(1));
    EXPECT_THAT(Sent("analytics", "garden_race_lose_rank_4"), SizeIs(1));
}

TEST_F(GardenScreensTest, TheRaceMapFollowsTheClockAndEndsARaceWhoseTimeIsUp) {
    Start();
    RunRace(6, {2, 1, 3, 4, 5});
    OpenPopup(PopupGardenRaceMap);
    driver.Until("Close");
    EXPECT_EQ(driver.TextOf("Progress"), "Finish:6");
    EXPECT_EQ(driver.Find("PlayerLane/Climber")->position.y, 3 * 140);

    driver.Pause();
    driver.MoveClock(kGardenSeconds - 30);
    driver.Resume();
    EXPECT_THAT(driver.TextOf("Timer"), StartsWith("00:00:2"));

    WaitFor(PopupLoseRaceMassage);
    EXPECT_EQ(RaceRecord().raceInDay, 2);
    LeaveEnding();
}

TEST_F(GardenScreensTest, ClosingTheRaceIntroWhileItLoadsStartsNoRaceAndALaterRaceStillWorks) {
    Start();
    ChangeServices(R"({"modes": {"accounts": "slow"}})");
    OpenPopup(PopupGardenRace);
    driver.Press("Start");
    EXPECT_TRUE(driver.IsVisible("Loading"));
    driver.Press("Close");
    StepSeconds(8);
    EXPECT_EQ(Top(), None);
    EXPECT_FALSE(RaceRecord().isStartedRace);

    // A request that fails still makes a race.
    ChangeServices(R"({"modes": {"accounts": "fails"}})");
    driver.MoveClock(2 * kGardenSeconds);
    OpenPopup(PopupGardenRace);
    driver.Press("Start");
    WaitFor(PopupGardenRaceMap);
    EXPECT_NEAR(GardenRaceUtility::GetRemainingTimeInSeconds(), kGardenSeconds, 5);
    EXPECT_TRUE(SavedPlayer().gardenRaceData.isStartedRace);
}

TEST_F(GardenScreensTest, AMapThatWasHiddenForAWhileStillOpensItsResult) {
    Start();
    RunQuest(7, true);
    OpenPopup(PopupGardenQuestMap);
    StepSeconds(2);
    PopupBase* other = OpenPopup(PopupGardenRace, CurrentPopupBehaviour::HideTemporary);
    StepSeconds(10);
    other->Dismiss();
    WaitFor(PopupGardenQuestWin);
}

} // namespace
} // namespace plum
