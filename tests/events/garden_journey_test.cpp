#include "engine/scene/scene_object.h"
#include "events/event_test.h"
#include "events/garden/quest_rules.h"

namespace plum {
namespace {

using namespace testing;
using enum PopupType;

using GardenJourneyTest = EventTest;

constexpr int kCoolDownSeconds = 601;

TEST_F(GardenJourneyTest, AQuestRunsFromItsIntroductionToItsPrizeAndOnToTheNext) {
    StartAtHome([](PlayerData& player) { player.gardenQuestData.isIntroduced = false; });
    WaitFor(PopupGardenQuest);
    driver.Press("PopupGardenQuest/Start");
    driver.Press("PopupGardenQuestMap/Close");
    WaitForHome();
    EXPECT_TRUE(QuestRecord().isIntroduced);
    EXPECT_THAT(driver.TextOf("garden_quest_button/Caption"), StartsWith("01:59:"));

    driver.Press("Play");
    for (int win = 0; win < 7; ++win) {
        WinLevel();
    }
    WaitFor(PopupGardenQuestMap);
    const int coins = Player().cointCount + GardenQuestUtility::PrizeShare(QuestRecord());
    WaitFor(PopupGardenQuestWin);
    StepSeconds(1);
    EXPECT_EQ(Player().cointCount, coins);
    driver.Press("Collect");
    WaitForHome();
    EXPECT_EQ(Player().cointCount, coins);
    EXPECT_FALSE(driver.IsVisible("garden_quest_button"));

    Restart(Ending::Quit, kCoolDownSeconds);
    WaitForHome();
    EXPECT_EQ(driver.TextOf("garden_quest_button/Caption"), "Let's start");
    driver.Press("garden_quest_button");
    driver.Press("PopupGardenQuest/Start");
    EXPECT_TRUE(QuestRecord().isStartedQuest);
}

TEST_F(GardenJourneyTest, QuittingALevelLosesTheQuest) {
    StartAtHome([](PlayerData&) { RunQuest(2); });
    WaitForHome();
    driver.Press("Play");
    EnterLevel();
    driver.Press("Pause");
    driver.Press("PopupPause/Quit");
    driver.Press("PopupGiveup/Confirm");

    WaitFor(PopupLoseQuest);
    driver.Press("PopupLoseQuest/Continue");
    WaitForHome();
    EXPECT_FALSE(QuestRecord().isStartedQuest);
    EXPECT_FALSE(driver.IsVisible("garden_quest_button"));
}

TEST_F(GardenJourneyTest, ARaceRunsFromItsIntroductionToItsPrizeAndOnToTheNext) {
    ChangeServices(R"({"remoteValues": {"garden_race_count": 2}})");
    StartAtHome([](PlayerData& player) { player.gardenRaceData.isIntroduced = false; });
    WaitFor(PopupGardenRace);
    driver.Press("PopupGardenRace/Start");
    driver.Press("PopupGardenRaceMap/Close");
    WaitForHome();
    EXPECT_TRUE(RaceRecord().isIntroduced);

    driver.Press("Play");
    WinLevel();
    WaitFor(PopupGameStart);
    StepSeconds(1);
    const SceneObject* racers = driver.Find("Racers");
    ASSERT_TRUE(racers);
    EXPECT_EQ(racers->ChildCount(), 5);
    EXPECT_EQ(racers->Child(0)->name, "Player") << "nobody is faster than a single move";
    EXPECT_TRUE(racers->Child(0)->Find("Crown")->IsActive());
    EXPECT_FALSE(racers->Child(1)->Find("Crown")->IsActive());

    WinLevel();
    WaitFor(PopupGardenRaceMap);
    const int gems = Player().gemCount;
    WaitFor(PopupGardenRaceWin);
    StepSeconds(1);
    EXPECT_TRUE(driver.IsVisible("You finish 1st!"));
    driver.Press("Collect");
    WaitForHome();
    EXPECT_EQ(Player().gemCount, gems + 20);
    EXPECT_FALSE(driver.IsVisible("garden_race_button"));

    Restart(Ending::Quit, kCoolDownSeconds);
    WaitForHome();
    driver.Press("garden_race_button");
    driver.Press("PopupGardenRace/Start");
    WaitFor(PopupGardenRaceMap);
    EXPECT_EQ(RaceRecord().raceInDay, 2);
}

TEST_F(GardenJourneyTest, ARaceIsLostBySlowPlayAndAQuestByTheTimeLimit) {
    ChangeServices(R"({"remoteValues": {"garden_race_count": 1},
        "options": {"accounts": {"scriptAnswer": "{\"dataLevel\": [{}, {\"level\": 71, \"time\": 0.1}]}"}}})");
    StartAtHome([](PlayerData&) { RunQuest(0); });
    WaitForHome();
    driver.Press("garden_race_button");
    driver.Press("PopupGardenRace/Start");
    driver.Press("PopupGardenRaceMap/Close");
    driver.Press("Play");
    EnterLevel();
    StepSeconds(5);
    MakeOpeningMove();
    driver.Press("PopupGameWin/Continue", 60);

    WaitFor(PopupLoseRaceMassage);
    driver.Press("Continue");
    WaitForHome();
    EXPECT_THAT(Sent("analytics", "garden_race_lose_rank_5"), SizeIs(1));
    EXPECT_FALSE(QuestRecord().isLoseQuest) << "the race's loss is not the quest's";

    Restart(Ending::Quit, kGardenSeconds);
    WaitFor(PopupLoseQuest);
    driver.Press("Continue");
    WaitForHome();
    EXPECT_FALSE(QuestRecord().isStartedQuest);
}

TEST_F(GardenJourneyTest, EachPrizeIsPaidOnceWhereverTheGameIsClosed) {
    StartAtHome([](PlayerData&) {
        RunQuest(7, true);
        RunRace(10, {3, 1, 2, 4, 5});
    });
    int coins = Player().cointCount;

    for (const auto& [map, win, prize] :
         {std::tuple(PopupGardenQuestMap, PopupGardenQuestWin, GardenQuestUtility::PrizeShare(QuestRecord())),
          {PopupGardenRaceMap, PopupGardenRaceWin, 200}}) {
        // While the winners cheer: the change has been played, and nothing is paid yet.
        WaitFor(map);
        StepSeconds(map == PopupGardenQuestMap ? 5 : 2);
        Restart(Ending::Quit);
        EXPECT_EQ(Player().cointCount, coins);

        // With the prize on the screen.
        WaitFor(win);
        StepSeconds(1);
        Restart(Ending::Kill);
        coins += prize;
        EXPECT_EQ(Player().cointCount, coins);
    }

    WaitForHome();
    EXPECT_EQ(Player().cointCount, coins);
}

TEST_F(GardenJourneyTest, OfflineTheButtonsAskForTheInternet) {
    StartAtHome();
    WaitForHome();
    for (const char* button : {"garden_quest_button", "garden_race_button"}) {
        ChangeServices(R"({"modes": {"connectivity": "offline"}})");
        StepSeconds(1);
        driver.Press(button);
        EXPECT_EQ(Top(), PopupRequiredInternet);

        ChangeServices(R"({"modes": {"connectivity": "works"}})");
        WaitForHome();
    }
}

} // namespace
} // namespace plum
