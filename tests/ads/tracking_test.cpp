#include "ads/adapters/ad_adapter.h"
#include "ads/tracking/mmp_tracker.h"
#include "ads/tracking/play_counters.h"
#include "ads/tracking/tracker.h"
#include "ads_test.h"
#include "engine/data/preferences.h"

namespace plum {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

class TrackingTest : public AdsTest {
protected:
    /// The values that a user property was given in this run.
    static std::vector<std::string> Property(std::string_view name) {
        std::vector<std::string> values;
        for (const Json& entry : Sent("analytics", "userProperty")) {
            if (const Json* value = entry.Find(name)) {
                values.push_back(value->AsText());
            }
        }
        return values;
    }
};

TEST_F(TrackingTest, AnEventSendsOnlyTheFieldsThatAreSet) {
    StartServices();
    Tracker::LogEvent(
        Analytics::Feature_GEM_TRACKING{.tracking_type = Analytics::Flow::_in, .tracking_value = ""});

    EXPECT_EQ(Sent("analytics", "gem_tracking").at(0).Dump(),
              R"({"tracking_type":"_in","tracking_value":""})");
}

TEST_F(TrackingTest, EventsAreDroppedUntilTheSdkIsReadyUnlessSentDirectly) {
    ChangeServices(R"({"modes": {"analytics": "slow"}})");
    StartServices();
    Tracker::LogEvent("early");
    KQTracker::LogEvent("direct");
    StepSeconds(6);
    Tracker::LogEvent("late");

    EXPECT_THAT(Sent("analytics", "early"), IsEmpty());
    EXPECT_THAT(Sent("analytics", "direct"), SizeIs(1));
    EXPECT_THAT(Sent("analytics", "late"), SizeIs(1));
}

TEST_F(TrackingTest, AWinReportsItsLevelAndDurationInAnyTimeZone) {
    StartServices();
    GameClock().SetUtcOffset(-8 * kSecondsPerHour);
    const DateTime start = DateTimeUtility::GetUtcNow().AddSeconds(-75.9);
    Tracker::TrackLevelWin(9, start);
    Tracker::TrackLevelWin(10, start);
    Tracker::TrackLevelFail(11, 2, start);
    Tracker::TrackLevelSkip(11, 3, start);

    EXPECT_THAT(Sent("analytics", "checkpoint_09"), SizeIs(1));
    EXPECT_THAT(Sent("attribution", "aj_lv_win_10"), SizeIs(1));
    EXPECT_EQ(Sent("analytics", "level_complete").at(0).Dump(), R"({"level":"9","time_played":"75"})");
    EXPECT_EQ(Sent("attribution", "aj_level_fail").at(0).Dump(),
              R"({"aj_level":"11","aj_fail_count":"2","aj_time_played":"75"})");
    EXPECT_EQ(Sent("analytics", "level_skip").at(0).Dump(), R"({"level":"11","fail_count":"3"})");
    EXPECT_THAT(Property("level"), ElementsAre("10", "11"));
}

TEST_F(TrackingTest, APurchaseCountsOnceAndSetsThePayerGroup) {
    StartServices();
    Player().tempData.spentIAP = 1.5f;
    Tracker::TrackIAP({{"gems", "EUR", 0.99, 1.5f, 3}});

    EXPECT_EQ(Player().tempData.spentIAP, 4.5f);
    EXPECT_THAT(Sent("attribution", "aj_purchase"), SizeIs(3));

    for (const float total : {4.99f, 5.0f, 49.99f, 50.0f}) {
        Player().tempData.spentIAP = 0;
        Tracker::LogIAP(total);
    }
    EXPECT_THAT(Property("paying_type"), ElementsAre("0", "2", "2", "2", "5", "20", "50"));
}

TEST(AttributionPriceTest, HasNoLeadingOrTrailingZero) {
    for (const auto& [price, text] : {std::pair(0.99, ".6237"),
                                      {0, ""},
                                      {100, "63"},
                                      {1000, "630"},
                                      {19.99, "12.5937"},
                                      {0.0015, ".00095"}}) {
        EXPECT_EQ(MMPTracker::GetAppsflyerRevenue(price), text);
    }
}

TEST_F(TrackingTest, DaysPlayedCountsStartsOnANewDay) {
    StartServices();
    EXPECT_THAT(Property("retent_type"), ElementsAre("0"));
    EXPECT_THAT(Property("days_played"), ElementsAre("1"));

    NewGame(Ending::Kill, kSecondsPerHour);
    StartServices();
    EXPECT_THAT(Property("days_played"), IsEmpty());

    NewGame(Ending::Quit, 3 * kSecondsPerDay);
    StartServices();
    EXPECT_THAT(Property("retent_type"), ElementsAre("3"));
    EXPECT_THAT(Property("days_played"), ElementsAre("2"));
}

TEST_F(TrackingTest, SmallRevenuesAreReportedOnceTheyReachACent) {
    StartServices();
    BaseAdAdapter::LogTroasFirebaseAdRevenueEvent(0.004);
    BaseAdAdapter::LogTroasFirebaseAdRevenueEvent(0.004);
    EXPECT_THAT(Sent("analytics", "Daily_Ads_Revenue"), IsEmpty());

    BaseAdAdapter::LogTroasFirebaseAdRevenueEvent(0.003);
    EXPECT_NEAR(Sent("analytics", "Daily_Ads_Revenue").at(0)["revenue"].AsReal(), 0.011, 1e-6);
    EXPECT_EQ(PlayerPreferences().GetFloat("TroasCache"), 0);
}

TEST_F(TrackingTest, LifetimeAdRevenueAddsUpAcrossRuns) {
    MMPTracker::LogAdLtv(0.25);
    NewGame();
    EXPECT_EQ(MMPTracker::LogAdLtv(0.5), 0.75);
}

TEST_F(TrackingTest, PlayCountersOutlastALevelOnlyIfTheyAreStored) {
    PlayerPreferences().SetInt("FirstLevelFail", 2);
    PlayerPreferences().SetInt("CountFailStreak", 4);
    AppEventManager::Instance();
    Step();

    AppEventTempBox& box = AppEventManager::m_TempBox();
    box.SetTotalCollectCount(std::vector{3, 4});
    EXPECT_EQ(box.totalCollectCount, 7);

    box.InitGamePlay();
    EXPECT_EQ(box.totalCollectCount, 0);
    EXPECT_EQ(box.countFailStreak, 4);
    EXPECT_FALSE(box.IsFirstLevelFail);
}

} // namespace
} // namespace plum
