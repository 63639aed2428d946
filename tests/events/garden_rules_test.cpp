#include "core/hooks.h"
#include "core/save/model.h"
#include "core/text/date_time.h"
#include "events/event_test.h"
#include "events/garden/quest_rules.h"
#include "events/garden/race_rules.h"
#include "events/players/player_services.h"

namespace plum {
namespace {

using namespace testing;

namespace quest = GardenQuestUtility;
namespace race = GardenRaceUtility;

using GardenRulesTest = EventTest;

auto Between(double least, double most) {
    return AllOf(Ge(least), Le(most));
}

TEST_F(GardenRulesTest, QuestAndRaceUnlockAtTheirLevelsAndCoolDownForTenMinutes) {
    Start();
    for (const auto& [level, hasRace, hasQuest] :
         {std::tuple(16, false, false), {17, true, false}, {24, true, false}, {25, true, true}}) {
        Player().match3Data.level = level;
        EXPECT_EQ(race::IsAvailable(), hasRace) << level;
        EXPECT_EQ(quest::IsAvailable(), hasQuest) << level;
    }

    quest::ResetQuest();
    race::ResetGardenRaceData();
    driver.MoveClock(598);
    EXPECT_FALSE(quest::IsAvailable() || race::IsAvailable());
    driver.MoveClock(3);
    EXPECT_TRUE(quest::IsAvailable() && race::IsAvailable());

    QuestRecord().nextActiveGardenQuest = RaceRecord().nextActiveGardenRace = "soon";
    EXPECT_TRUE(quest::IsAvailable() && race::IsAvailable());
}

TEST_F(GardenRulesTest, AClockThatIsSetBackHidesNoRunningEventAndEndsEachCoolDown) {
    Start();
    quest::ResetQuest();
    race::ResetGardenRaceData();
    driver.MoveClock(601);
    RunQuest(3);
    RunRace(3, {1, 2, 3, 4, 5});
    GameClock().SetUtcOffset(-8 * kSecondsPerHour);
    EXPECT_TRUE(quest::IsAvailable() && race::IsAvailable());

    quest::ResetQuest();
    race::ResetGardenRaceData();
    EXPECT_FALSE(quest::IsAvailable() || race::IsAvailable());
    driver.MoveClock(-kSecondsPerDay);
    EXPECT_TRUE(quest::IsAvailable() && race::IsAvailable());
}

TEST_F(GardenRulesTest, SevenWinsReduceTheContestantsToTheWinners) {
    Start();
    Player().OnGameWin();
    EXPECT_EQ(Player().questCount + Player().raceCount, 0) << "nothing is started";

    quest::GenerateGardenQuestData();
    const int winners = QuestRecord().setPlayerWinCount;
    EXPECT_THAT(winners, Between(6, 10));
    EXPECT_THAT(QuestRecord().infUser, SizeIs(winners));
    EXPECT_EQ(QuestRecord().infUser[0].name, Player().userMainData.name);

    for (const auto& [least, most, shown] : {std::tuple(70, 89, 10),
                                             {50, 69, 10},
                                             {30, 49, 10},
                                             {30, 49, 10},
                                             {30, 49, 8},
                                             {13, 29, 8},
                                             {winners, winners, winners}}) {
        EXPECT_FALSE(quest::IsWinQuest());
        Player().OnGameWin();
        quest::SimulateField(QuestRecord(), Player().questCount);
        EXPECT_THAT(QuestRecord().countPlayerFake, Between(least, most)) << Player().questCount;
        EXPECT_EQ(QuestRecord().countPlayerReal, shown) << Player().questCount;
    }

    Player().OnGameWin();
    EXPECT_EQ(Player().questCount, 7);
    EXPECT_TRUE(quest::IsWinQuest());

    Hooks().firstPlayPressed.Raise();
    EXPECT_FALSE(QuestRecord().isStartedQuest);
    EXPECT_TRUE(QuestRecord().isIntroduced);
}

TEST_F(GardenRulesTest, TheContestantsAlsoDropAfterSeveralWinsInARow) {
    Start();
    for (const int wins : {4, 5}) {
        quest::ResetQuest();
        quest::GenerateGardenQuestData();
        Player().questCount = wins;
        quest::SimulateField(QuestRecord(), Player().questCount);
        EXPECT_THAT(QuestRecord().countPlayerFake, Between(30, 49)) << wins;
    }
}

TEST_F(GardenRulesTest, AQuestIsLostByGivingUpOrByTimeButNeverOnceItIsWon) {
    Start();
    for (const auto& [wins, pending, lost] :
         {std::tuple(3, false, true), {3, true, false}, {7, false, false}}) {
        QuestRecord() = {};
        RunQuest(wins, pending);
        driver.MoveClock(kGardenSeconds - 2);
        quest::SetTimeResetPack();
        EXPECT_FALSE(quest::IsLoseQuest());

        driver.MoveClock(2);
        quest::SetTimeResetPack();
        EXPECT_EQ(QuestRecord().isLoseQuest, lost) << wins << " wins, pending " << pending;
    }

    QuestRecord() = {};
    RunQuest(7);
    QuestRecord().ApplyLoseQuest();
    EXPECT_TRUE(quest::IsWinQuest());

    QuestRecord() = {};
    RunQuest(5);
    QuestRecord().ApplyLoseQuest();
    Player().OnGameWin();
    EXPECT_TRUE(quest::IsLoseQuest());
    EXPECT_EQ(Player().questCount, 5);
}

TEST_F(GardenRulesTest, RivalsUseRecordedTimesOrElseThePlayersTime) {
    Start();
    race::GenerateGardenRace({{12, 40.5f}, {13, 0}, {13, 61}});

    for (const auto& [level, reference] : {std::pair(13, 61.0), {14, 200.0}}) {
        RaceRecord().total_time.assign(race::kRacers, 0);
        Player().match3Data.level = level;
        race::AddTotalTimeUser(200);

        const auto rival = Between(reference - 1, reference + 3.001);
        EXPECT_THAT(RaceRecord().total_time, ElementsAre(200, rival, rival, rival, rival));
    }
}

TEST_F(GardenRulesTest, TimesCountOnlineAndUpToOneWinBeyondTheFinish) {
    Start();
    RunRace(0, {0, 0, 0, 0, 0});
    const auto addsTime = [this](int winsBefore) {
        Player().raceCount = winsBefore;
        const float before = RaceRecord().total_time[0];
        PlayerServicesManager::Instance().timePlay = 30;
        PlayerServicesManager::Instance().UpdateDataLevel();
        return RaceRecord().total_time[0] == before + 30;
    };

    EXPECT_TRUE(addsTime(0));
    EXPECT_TRUE(addsTime(10));
    EXPECT_FALSE(addsTime(11));

    ChangeServices(R"({"modes": {"connectivity": "offline"}})");
    StepSeconds(1);
    EXPECT_FALSE(addsTime(0));
}

TEST_F(GardenRulesTest, EqualTotalsShareTheBetterRank) {
    Start();
    RunRace(1, {0, 0, 0, 0, 0});
    RaceRecord().total_time = {50.2f, 48, 50.2f, 61.3f, 47.1f};
    race::ApplyRaceChange();

    EXPECT_THAT(RaceRecord().userRank, ElementsAre(3, 2, 3, 5, 1));
    EXPECT_THAT(race::Standings(RaceRecord()), ElementsAre(4, 1, 0, 2, 3));
}

TEST_F(GardenRulesTest, ThereAreThreeRacesADay) {
    Start();
    for (int ended = 0; ended < 3; ++ended) {
        EXPECT_TRUE(race::IsAvailable());
        race::UseUpRace();
        driver.MoveClock(601);
    }
    EXPECT_FALSE(race::IsAvailable());

    driver.MoveClock(kSecondsPerDay);
    EXPECT_TRUE(race::IsAvailable());
    EXPECT_EQ(RaceRecord().raceInDay, 3);
}

TEST_F(GardenRulesTest, AKillDoesNotRefillTheRacesOfTheDay) {
    Start();
    ASSERT_TRUE(race::IsAvailable());
    race::UseUpRace();
    Model::Instance().WriteRecord();

    NewGame(Ending::Kill);
    StartServices();
    race::SetRaceCountInDay();
    EXPECT_EQ(RaceRecord().raceInDay, 2);
}

TEST_F(GardenRulesTest, DamagedGardenDataIsRepairedOnLoading) {
    Start();
    RunRace(10, {0, 9});
    RaceRecord().total_time = {30, 20, 10};
    RaceRecord().infUser.resize(7);
    RunQuest(12);
    QuestRecord().countPlayerReal = 40;
    QuestRecord().setPlayerWinCount = 0;
    QuestRecord().infUser.clear();
    Model::Instance().WriteRecord();

    NewGame(Ending::Kill);
    StartServices();
    EXPECT_THAT(RaceRecord().userRank, ElementsAre(5, 4, 3, 1, 1));
    EXPECT_THAT(RaceRecord().infUser, SizeIs(5));
    EXPECT_EQ(Player().questCount, 7);
    EXPECT_EQ(QuestRecord().countPlayerReal, 10);
    EXPECT_THAT(QuestRecord().infUser, SizeIs(6));
    EXPECT_EQ(quest::PrizeShare(QuestRecord()), 1666);
}

} // namespace
} // namespace plum
