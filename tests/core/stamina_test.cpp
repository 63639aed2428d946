#include "core/records/match3_data.h"
#include "core/records/stamina.h"
#include "core/text/date_time.h"
#include "support/game_test.h"

namespace plum {
namespace {

using StaminaTest = GameTest;

std::string SecondsAgo(double seconds) {
    return DateTimeUtility::GetUtcNow().AddSeconds(-seconds).ToString();
}

TEST_F(StaminaTest, LivesRefillFromTheStoredTime) {
    const struct {
        const char* what;
        int count;
        std::string stamp;
        int countAfter;
        int remaining;
        std::string stampAfter;
    } cases[] = {
        {"two lives and a bit", 2, SecondsAgo(4000), 4, 1400, SecondsAgo(400)},
        {"a second short of one", 0, SecondsAgo(1799), 0, 1, SecondsAgo(1799)},
        {"more than fits", 4, SecondsAgo(18000), 5, 0, SecondsAgo(18000)},
        {"no stamp yet", 3, "", 3, 1800, SecondsAgo(0)},
        {"an unreadable stamp", 0, "soon", 5, 0, "soon"},
        {"a clock set back", 1, SecondsAgo(-3600), -1, 1800, SecondsAgo(0)},
    };

    for (const auto& row : cases) {
        SCOPED_TRACE(row.what);
        Stamina lives;
        lives.count = row.count;
        lives.lastTimeAdded = row.stamp;
        EXPECT_EQ(lives.GetRemainingTime(), row.remaining);
        EXPECT_EQ(lives.count, row.countAfter);
        EXPECT_EQ(lives.lastTimeAdded, row.stampAfter);
    }
}

TEST_F(StaminaTest, LivesTakenByAWrongClockReturnAndTimeZonesChangeNothing) {
    Stamina lives;
    lives.count = 5;
    lives.Add(-2, false);

    GameClock().SetUtcOffset(-8 * kSecondsPerHour);
    EXPECT_EQ(lives.GetRemainingTime(), 1800);
    EXPECT_EQ(lives.count, 3);

    GameClock().MoveWallClock(-kSecondsPerDay);
    lives.GetRemainingTime();
    EXPECT_FALSE(lives.Available());

    GameClock().MoveWallClock(kSecondsPerDay);
    lives.GetRemainingTime();
    EXPECT_EQ(lives.count, 3);
}

TEST_F(StaminaTest, OnlyTheFirstLossStartsTheRefill) {
    Stamina lives;
    lives.Add(7, false);
    EXPECT_EQ(lives.count, 5);

    lives.Add(-1, false);
    GameClock().MoveWallClock(600);
    lives.Add(-9, false);
    EXPECT_EQ(lives.count, 0);
    EXPECT_EQ(lives.GetRemainingTime(), 1200);
}

TEST_F(StaminaTest, UnlimitedLivesIgnoreLossesCanBeExtendedAndRunOut) {
    Stamina lives;
    lives.count = 1;
    lives.AddInfinity(3600);
    GameClock().MoveWallClock(600);

    lives.Add(-1, false);
    EXPECT_EQ(lives.count, 1);
    lives.Add(-1, true);
    EXPECT_EQ(lives.count, 0);
    EXPECT_TRUE(lives.Available());

    lives.AddInfinity(600);
    EXPECT_EQ(lives.GetInfinityRemainingTime(), 3600);

    GameClock().MoveWallClock(3601);
    EXPECT_FALSE(lives.Available());
    EXPECT_EQ(lives.infinityTime, -1);

    lives.AddInfinity(600);
    EXPECT_EQ(lives.GetInfinityRemainingTime(), 600);
    lives.lastTimeInfinityAdded = "unreadable";
    EXPECT_EQ(lives.GetInfinityRemainingTime(), 0);
}

TEST_F(StaminaTest, BoostersStayAboveZeroAndIgnoreKindsWithoutACounter) {
    PlayerMatch3Data boosters;
    boosters.Repair();

    boosters.AddIngameBooster(BoosterType::Bomb, -5);
    boosters.AddIngameBooster(static_cast<BoosterType>(3), 4);
    boosters.AddHeadStartBooster(static_cast<HeadStartBoosterType>(-1), 4);
    EXPECT_THAT(boosters.ingameBooster, testing::ElementsAre(2, 0, 2));
    EXPECT_THAT(boosters.headStartBoosterCounts, testing::ElementsAre(2, 2, 2));
    EXPECT_EQ(boosters.GetIngameBoosterCount(static_cast<BoosterType>(3)), 0);

    boosters.AddHeadStartBoosterInfinity(HeadStartBoosterType::Rocket, 900);
    EXPECT_EQ(boosters.GetInfinityRemainingTime(HeadStartBoosterType::Rocket), 900);
    EXPECT_EQ(boosters.GetInfinityRemainingTime(HeadStartBoosterType::Bomb), 0);
}

} // namespace
} // namespace plum
