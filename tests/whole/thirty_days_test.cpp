// A new player's first month, by touch alone. Every day is a new start of the game.

#include "core/save/model.h"
#include "core/text/date_time.h"
#include "whole/regular_player.h"
#include "whole/soak_test.h"

namespace plum {

namespace {

using testing::IsSupersetOf;
using enum PopupType;

constexpr int kDays = 30;
constexpr int kShippedLevels = 60;
constexpr int kRooms = 3;
constexpr int kRoomItems = 15;
/// A garden race takes ten wins in two hours.
constexpr int kLevelsOfALongSitting = 11;

/// What must never be lost when the game ends or is killed.
struct Progress {
    int level = 0;
    int coins = 0;
    int gems = 0;
    int furniture = 0;
    std::vector<int> boosters;

    FIELDS(Progress, level, coins, gems, furniture, boosters);
};

// Each day compares the progress across a restart, then plays, claims, furnishes and shops through
// the regular player.
class ThirtyDaysTest : public SoakTest {
protected:
    void LiveDays(int days) {
        // HasFailure also sees failures that don't stop the test, such as a logged error, so no
        // new day begins after one.
        for (int day = 1; day <= days && !HasFailure(); ++day) {
            LogInfo("> begins day {}", day);
            StartDay(day);
            // The player stays away for three days, long enough to be welcomed back.
            if (day < 18 || day > 20) {
                SpendDay(day);
            }
        }
    }

    void StartDay(int day) {
        // Read before Launch ends the running game, as this is the state that the next start has
        // to bring back.
        const std::string before = ProgressText();
        const bool killed = random.Chance(0.3f);
        const double hoursLater = day == 1 ? 0 : 24;

        Launch(killed ? Ending::Kill : Ending::Quit, hoursLater * kSecondsPerHour);
        if (day > 1) {
            // The comparison comes before SpendDay, so the player's own actions can't change the
            // numbers.
            StepSeconds(1);
            EXPECT_EQ(ProgressText(), before) << "day " << day << (killed ? ", after a kill" : "");
        }
    }

    void SpendDay(int day) {
        player.GoHome();
        player.TakeGifts();
        // True on days 9, 13, 17, 21, 25 and 29, so a three-day run has no long sitting.
        const bool hasTime = day > 7 && day % 4 == 1;
        if (hasTime) {
            player.JoinGardenEvents();
        }
        // The month has 27 played days: 6 long ones ask for 11 wins and 21 short ones for 2, which
        // makes 108, well above the 60 levels to pass.
        const int wins = hasTime ? kLevelsOfALongSitting : 2;
        player.PlayLevels(wins, 2 * wins);
        player.ClaimPrizes();
        player.Furnish();
        player.Look("leaderboard_button");
        Shop(day);
    }

    void Shop(int day) {
        if (day == 2) {
            player.Buy("CurrencyBar/Coins", {"RoyalChest/Buy"});
        }
        // The other days are played without this purchase, and the long run checks `noAds` at the
        // end.
        if (day == 28) {
            player.Buy("Hud/Settings", {"PopupSetting/RemoveAds", "PopupRemoveAds/Buy"});
        }
        player.Buy("pack_starter_button", {"PopupStarterPack/Buy"});
        // Falls on days 5, 10, 15, 25 and 30, since day 20 is not played.
        if (day % 5 == 0) {
            player.Buy("piggy_bank_button", {"PopupPiggyBank/Buy"});
            player.Buy("season_pass_button", {"Activate", "PopupActivateSeasonPass/Buy"});
        }
    }

    static int Furniture() {
        // The count below reads the player record, so the model updates the home data in it first.
        Model::Instance().UpdatePlayerHomeDesignData();
        int count = 0;
        for (const UnlockedRoomData& room : Player().homeDesignData.unlockedRoomData) {
            count += static_cast<int>(room.boughtItemData.size());
        }
        return count;
    }

    static std::string ProgressText() {
        const PlayerData& record = Player();
        return ToJson(Progress{record.match3Data.level, record.cointCount, record.gemCount, Furniture(),
                               record.match3Data.ingameBooster})
            .Dump();
    }

    // The base class is built first, so `random` is ready here. The test's seed thus decides the
    // player's seed too.
    RegularPlayer player{random.Next()};
};

TEST_P(ThirtyDaysTest, ANewPlayerReachesEveryFeatureAndItsRewards) {
    // Three days ask for 2 wins each, 6 in all. They include the coin purchase of day 2 but not
    // those of day 5 or 28, so less is expected.
    if (!IsLongSoak()) {
        Play([this] { LiveDays(3); });
        EXPECT_GE(Player().match3Data.level, 6);
        EXPECT_GE(Furniture(), 5);
        EXPECT_THAT(paid, IsSupersetOf({PopupGameWin, PopupDailyBonus, PopupFreeGemAds, PopupGemStore}));
        return;
    }

    Play([this] { LiveDays(kDays); });
    EXPECT_GT(Player().match3Data.level, kShippedLevels);
    // All 3 rooms must be full: exactly 45 pieces.
    EXPECT_EQ(Furniture(), kRooms * kRoomItems);
    EXPECT_TRUE(Player().noAds);
    // These popups need only have been on top, while those below must also have raised a count.
    EXPECT_THAT(
        met, IsSupersetOf({PopupItemUnlocked, PopupOutofMoves, PopupLeaderboard, PopupActivateSeasonPass}));
    // Checked one by one, so that each popup that never paid is named in its own failure.
    for (const PopupType giver :
         {PopupGameWin, PopupRewardDecorComplete, PopupDailyBonus, PopupFreeGemAds, PopupSpin,
          PopupWelcomeBack, PopupDailyQuest, PopupCollector, PopupSeasonPass, PopupGardenQuestWin,
          PopupGardenRaceWin, PopupGemStore, PopupStarterPack, PopupPiggyBank}) {
        EXPECT_TRUE(paid.contains(giver)) << EnumName(giver) << " has never paid";
    }
}

// A normal run has the single seed 1 and the name ends in Seed1.
INSTANTIATE_TEST_SUITE_P(Soak, ThirtyDaysTest, testing::ValuesIn(SoakSeeds(1)), SoakTest::NameOf);

} // namespace

} // namespace plum
