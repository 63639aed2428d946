#include "ads/ad_button.h"

#include "ads_test.h"

namespace plum {
namespace {

using AdButtonTest = AdsTest;

TEST_F(AdButtonTest, EachRuleIsExactAtItsLimit) {
    StartAtLevel(5);
    GameClock().MoveWallClock(100);
    AdButtonRemoteConfigHandler& rules = AdButtonRemoteConfigHandler::Instance();
    Player().tempData.rewardedVideoCount = 12;
    Player().tempData.spentIAP = 30;

    struct Limit {
        int* rule;
        int allows;
        int refuses;
    };

    for (const Limit limit :
         {Limit{&rules.kqbutton_level, 5, 6}, Limit{&rules.kqbutton_rewarded, 12, 11},
          Limit{&rules.kqbutton_iap, 30, 29}, Limit{&rules.kqbutton_playtime, 100, 101},
          Limit{&rules.kqbutton_hour_start, 10, 11}, Limit{&rules.kqbutton_hour_end, 10, 9},
          Limit{&rules.kqbutton_ad_period, 99, 100}}) {
        SCOPED_TRACE(limit.refuses);
        *limit.rule = limit.refuses;
        EXPECT_FALSE(AdButtonUtility::ReadyToShowAd(false));
        EXPECT_TRUE(AdButtonUtility::ReadyToShowAd(true));
        *limit.rule = limit.allows;
        EXPECT_TRUE(AdButtonUtility::ReadyToShowAd(false));
    }

    for (bool* gate : {&Player().noAds, &AdSettings().skipfullads, &rules.kqbutton_show_ad}) {
        *gate = !*gate;
        EXPECT_FALSE(AdButtonUtility::ReadyToShowAd(true));
        *gate = !*gate;
    }
}

TEST_F(AdButtonTest, RunsItsActionBeforeTheAdAndThenWaitsForItsPeriod) {
    StartAtLevel(5);
    GameClock().MoveWallClock(100);
    AdButton* button = SceneObject::Create("Leave")->AddComponent<AdButton>();
    button->clicked.Add(nullptr, Hear("job"));

    button->m_ShowAd = false;
    button->Click();
    Step(3);
    EXPECT_FALSE(IsAdShowing());

    button->m_ShowAd = true;
    button->Click();
    EXPECT_EQ(Heard(), "job job");
    CloseInterstitial();
    EXPECT_EQ(Sent("analytics", "ads_log").at(0)["ad_placement"].AsText(), "AdButton");

    button->Click();
    Step(3);
    EXPECT_FALSE(IsAdShowing());
}

} // namespace
} // namespace plum
