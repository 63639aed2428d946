// The same round of levels and popups, again and again in one run of the game, must not leave more behind.

#include "app/startup.h"
#include "core/save/model.h"
#include "services/local/stand_in.h"
#include "tools/driver/census.h"
#include "whole/regular_player.h"
#include "whole/soak_test.h"

namespace plum {

namespace {

/// What may differ between two visits home. It is less than the levels played between the two counts, so one
/// thing left behind by each of them shows.
constexpr int kSlack = 3;
/// A piece or an effect that no earlier game has happened to need is loaded late.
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

        // The stand-ins' journal has a limit, which takes far more levels than these to reach.
        Journal::Instance() = {};
        return Census::Take();
    }

    RegularPlayer player{random.Next()};
};

TEST_P(GrowthTest, NothingPilesUpFromLevelToLevel) {
    Play([this] {
        const int level = random.Range(28, 59);
        StartAt(level);
        // Whatever is loaded or pooled on first use is there after these.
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
