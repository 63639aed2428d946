// Plays the same round of levels and popups many times in one run, and checks that nothing leaks.

#include "app/startup.h"
#include "core/save/model.h"
#include "services/local/stand_in.h"
#include "tools/driver/census.h"
#include "whole/regular_player.h"
#include "whole/soak_test.h"

namespace plum {

namespace {

/// The allowed difference between two counts. It is less than the number of levels played between them, so
/// even one leak per level is found.
constexpr int kSlack = 3;
/// Allows for a piece or an effect that happens to be loaded for the first time in a later round.
constexpr size_t kHeapSlack = 512 * 1024;

class GrowthTest : public SoakTest {
protected:
    void StartAt(int level) {
        Model::Instance().Load();
        Player().match3Data.level = level;
        Player().homeDesignData.GetCurrentUnlockedRoomData()->enterTimeCount = 1;
        Model::Instance().WriteRecord();
        MarkAsReturningPlayer();
        Launch();
        player.GoHome();
    }

    Census PlayRound(int level) {
        Player().match3Data.level = level;
        player.PlayLevels(2, 2);
        for (const char* button : {"CurrencyBar/Coins", "Settings", "quests_button", "wheel_button",
                                   "collector_button", "season_pass_button", "leaderboard_button"}) {
            player.Look(button);
        }

        // Cleared, because the journal keeps growing until its limit, which these few levels do not reach.
        Journal::Instance() = {};
        return Census::Take();
    }

    RegularPlayer player{random.Next()};
};

TEST_P(GrowthTest, NothingLeaksFromLevelToLevel) {
    Play([this] {
        const int level = random.Range(28, 59);
        StartAt(level);
        // The first rounds fill the caches and pools.
        PlayRound(level);
        const Census before = PlayRound(level);

        Census after;
        for (int round = IsLongSoak() ? 15 : 2; round > 0; --round) {
            after = PlayRound(level);
        }

        EXPECT_LE(after.objects, before.objects + kSlack);
        EXPECT_LE(after.components, before.components + kSlack);
        EXPECT_LE(after.listeners, before.listeners + kSlack);
        EXPECT_LE(after.routines, before.routines + kSlack);
        EXPECT_LE(after.tweens, before.tweens + kSlack);
        EXPECT_LE(after.heapBytes, before.heapBytes + kHeapSlack);
    });
}

INSTANTIATE_TEST_SUITE_P(Soak, GrowthTest, testing::ValuesIn(SoakSeeds(1)), SoakTest::NameOf);

} // namespace

} // namespace plum
