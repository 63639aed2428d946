// Hours of play with services that behave as badly as real SDKs do.

#include "app/startup.h"
#include "core/save/model.h"
#include "core/text/date_time.h"
#include "harness/rough_services.h"
#include "tools/staging/staging.h"
#include "whole/regular_player.h"
#include "whole/soak_test.h"

namespace plum {

namespace {

class RoughServicesTest : public SoakTest {
protected:
    RoughServicesTest() {
        replaceServices = [this] { seen = &ProvideRoughServices(random.Next()); };
    }

    void StartAsVeteran() {
        Model::Instance().Load();
        PlayerData& player = Player();
        player.match3Data.level = 20;
        player.tempData.rewardedVideoCount = 0;
        Furnish(player, 1, 5);
        Model::Instance().WriteRecord();
        MarkAsReturningPlayer();
        Launch();
    }

    void SpendDay() {
        const int rewardsBefore = Player().tempData.rewardedVideoCount;
        RegularPlayer player(random.Next());
        player.GoHome();
        player.TakeGifts();
        player.PlayLevels(2, 3);
        player.ClaimPrizes();
        player.Furnish();
        player.Look("leaderboard_button");

        // Time for the end of the longest ad, and the latest of all reports.
        StepSeconds(100);
        EXPECT_FALSE(game->IsHeld());
        EXPECT_FALSE(game->IsPaused());
        EXPECT_EQ(Player().tempData.rewardedVideoCount - rewardsBefore, seen->rewardsEarned);
    }

    const AdsSeen* seen = nullptr;
};

TEST_P(RoughServicesTest, NeitherFreezeThePlayerNorLoseOrDoubleARewardedAd) {
    Play([this] {
        const int days = IsLongSoak() ? 20 : 2;
        int shown = 0;
        StartAsVeteran();
        for (int day = 1; day <= days && !HasFailure(); ++day) {
            SpendDay();
            shown += seen->shown;
            if (day < days) {
                Launch(Ending::Quit, kSecondsPerDay);
            }
        }
        // On most days there are several. There is none when the answer on consent or remote values is lost.
        EXPECT_GE(shown, days);
    });
}

INSTANTIATE_TEST_SUITE_P(Soak, RoughServicesTest, testing::ValuesIn(SoakSeeds(2)), SoakTest::NameOf);

} // namespace

} // namespace plum
