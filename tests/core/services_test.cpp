#include "core/events.h"
#include "core/platform/device_quality.h"
#include "core/platform/notifications.h"
#include "core/platform/remote_config.h"
#include "core/text/localization.h"
#include "core/util/service_utility.h"
#include "engine/data/resources.h"
#include "harness/core_test.h"
#include "services/local/local_notifications.h"

namespace plum {
namespace {

using testing::ElementsAre;
using testing::SizeIs;

/// Imitates the ads' handler, which comes first and has a different default for one of the game's keys.
struct LeadingHandler : BaseRemoteConfigHandler {
    RemoteValues GetDefaults() override { return {{"onOffCheckInternet", false}}; }

    void HandleData(const RemoteConfigService&) override {}
};

class ServicesTest : public CoreTest {
protected:
    /// How often the event was raised.
    int Fetch(const std::string& settings) {
        Relaunch();
        resources::Override("data/services", "{}");
        ChangeServices(settings);
        RemoteConfig::AddHandler(PerGame<LeadingHandler>());

        int raised = 0;
        KQEventDispatcher::Register(KQEventId::RemoteConfig, nullptr, [&](const EventArg&) { ++raised; });
        RemoteConfig::Instance().Init();
        StepSeconds(2);
        return raised;
    }

    static const GameRemoteConfigHandler& Remote() { return GameRemoteConfigHandler::Instance(); }

    static std::vector<std::string> Schedule() {
        std::vector<std::string> lines;
        for (const auto& [id, entry] :
             dynamic_cast<LocalNotifications&>(Service<NotificationService>()).Scheduled()) {
            const std::string minute = DateTime{entry.fireTime}.ToString().substr(5, 11);
            lines.push_back(fmt::format("{} {}{}", minute, entry.title, entry.repeatSeconds ? " daily" : ""));
        }
        return lines;
    }
};

TEST_F(ServicesTest, RemoteValuesOverrideDefaultsAndTheFirstDefaultWins) {
    EXPECT_EQ(Fetch(R"({"remoteValues": {
        "thunderEnergyCapa": 12.5, "levelUnlockCollector": 4294967297, "useIAR": "yes", "garden_race_count": "4"
    }})"),
              1);
    EXPECT_EQ(Remote().thunderEnergyCapa, 12.5f);
    EXPECT_EQ(Remote().levelUnlockCollector, 1);
    EXPECT_TRUE(Remote().useIAR);
    EXPECT_EQ(Remote().levelUnlockGardenQuest, 25);
    EXPECT_FALSE(Remote().onOffCheckInternet);
    EXPECT_EQ(GardenRaceRemoteConfigHandler::Instance().garden_race_count_progress, 4);
}

TEST_F(ServicesTest, AnUnreadableValueStopsOnlyTheRestOfItsHandler) {
    Fetch(R"({"remoteValues": {
        "m3LevelCheckInternet": 2, "coinReward": "abc", "levelUnlockSpin": 3, "garden_race_time_end": 9
    }})");
    EXPECT_EQ(Remote().m3LevelCheckInternet, 2);
    EXPECT_EQ(Remote().coinReward, 300);
    EXPECT_EQ(Remote().levelUnlockSpin, 6);
    EXPECT_EQ(GardenRaceRemoteConfigHandler::Instance().garden_race_time_end, 9);
}

TEST_F(ServicesTest, AFailedFetchKeepsTheBuiltInValues) {
    const std::pair<const char*, int> cases[] = {
        {R"({"modes": {"connectivity": "offline"}})", 1},
        {R"({"options": {"remoteConfig": {"fetch": "throttled"}}})", 1},
        {R"({"options": {"remoteConfig": {"fetch": "pending"}}})", 1},
        {R"({"modes": {"remoteConfig": "fails"}})", 0},
    };
    for (const auto& [settings, events] : cases) {
        EXPECT_EQ(Fetch(settings), events) << settings;
        EXPECT_TRUE(Remote().onOffCheckInternet) << settings;
    }
}

TEST_F(ServicesTest, RemindersAreReplacedAtEveryStartEvenWithoutPermission) {
    ChangeServices(R"({"options": {"notifications": {"refusePermission": true}}})");
    CustomLocalization::Load();
    GameNotificationManager& manager = GameNotificationManager::Instance();

    GameClock().SetLocalNow(DateTime::Of(2027, 3, 1, 8, 59).ticks);
    manager.Initialize();
    StepSeconds(1.2f);
    EXPECT_THAT(Schedule(), ElementsAre("03-01 09:00 Good morning! daily", "03-01 21:00 Good evening! daily",
                                        "03-08 08:59 Plumtarrow", "03-04 08:59 Plumtarrow"));

    GameClock().SetLocalNow(DateTime::Of(2027, 3, 2, 22).ticks);
    CustomLocalization::SetLanguage(LanguageType::GERMAN);
    manager.showTestNotifications = true;
    manager.ScheduleNotification();
    manager.Send(Asset<ReminderTable>().halfDay[0]);
    EXPECT_THAT(Schedule(), ElementsAre("03-02 22:01 Zeit zum Entspannen", "03-03 09:00 Guten Morgen! daily",
                                        "03-03 21:00 Guten Abend! daily", "03-09 22:00 Plumtarrow",
                                        "03-05 22:00 Plumtarrow", testing::StartsWith("03-02 23:00")));
}

TEST_F(ServicesTest, ADeviceIsWeakOnlyWhenBothMemoriesAreSmall) {
    const std::tuple<int, int, bool> cases[] = {{3000, 100, false}, {180, 512, false}, {200, 200, true}};
    for (const auto& [memory, graphics, weak] : cases) {
        Relaunch();
        ChangeServices(
            fmt::format(R"({{"options": {{"device": {{"systemMemory": {}, "graphicsMemory": {}}}}}}})",
                        memory, graphics));
        EXPECT_EQ(DeviceQualifyManager::Instance().IsDeviceNotQualify(), weak) << memory << " " << graphics;
    }
}

TEST_F(ServicesTest, LowMemoryEndsWhenUsageDropsOrAfterTenSeconds) {
    const DeviceQualifyManager& monitor = DeviceQualifyManager::Instance();
    Service<DeviceService>().memoryUsageChanged.Raise(MemoryUsage::Critical);
    StepSeconds(9.9f);
    EXPECT_TRUE(monitor.IsLowMemory());
    StepSeconds(0.2f);
    EXPECT_FALSE(monitor.IsLowMemory());

    Service<DeviceService>().memoryUsageChanged.Raise(MemoryUsage::Critical);
    Service<DeviceService>().memoryUsageChanged.Raise(MemoryUsage::Medium);
    EXPECT_FALSE(monitor.IsLowMemory());
}

TEST_F(ServicesTest, TheInternetIsRequiredEveryFewLevels) {
    const struct {
        const char* connectivity;
        int level;
        int counter;
        bool required;
        int counterAfter;
    } cases[] = {{"works", 7, 5, false, 0},
                 {"works", 7, 4, false, 4},
                 {"offline", 7, 5, true, 5},
                 {"fails", 7, 5, true, 5},
                 {"offline", 4, 5, false, 5}};

    for (const auto& row : cases) {
        ChangeServices(fmt::format(R"({{"modes": {{"connectivity": "{}"}}}})", row.connectivity));
        Player().match3Data.level = row.level;
        Player().m3LevelCounter = row.counter;
        EXPECT_EQ(ServiceUtility::RequiredInternet(), row.required) << row.connectivity << row.level;
        EXPECT_EQ(Player().m3LevelCounter, row.counterAfter);
    }
}

TEST_F(ServicesTest, LevelEventsAlsoReachTheLevelTrackers) {
    using namespace Analytics;
    GameClock().SetUtcOffset(-8 * kSecondsPerHour);
    const DateTime start = DateTimeUtility::GetUtcNow().AddSeconds(-125);
    const std::pair<LevelType, LevelStatus> steps[] = {{LevelType::_start, LevelStatus::_lose},
                                                       {LevelType::_action, LevelStatus::_replay},
                                                       {LevelType::_end, LevelStatus::_lose},
                                                       {LevelType::_end, LevelStatus::_win}};
    for (const auto& [type, status] : steps) {
        AppEventTracker::LogEventLevelStatus(12, type, status, LevelButton::NONE, -1, 3, 20, start);
    }

    EXPECT_THAT(tracker->lines, ElementsAre("start 12", "fail 12 x3", "win 12"));
    ASSERT_THAT(tracker->records, SizeIs(4));
    EXPECT_EQ(tracker->records[3]["tracking_time_played"], "5");
    EXPECT_EQ(tracker->records[3]["tracking_booster_name"], "NONE");
}

TEST_F(ServicesTest, AnalyticsEventsCarryThePlayersState) {
    ChangeServices(R"({"modes": {"connectivity": "offline"}})");
    Player().noAds = true;
    AppEventTracker::LogEventRewardAd("spin", false);
    AppEventTracker::LogEventDecoration(Analytics::DecorationAction::_buy_decoration,
                                        Analytics::UnlockType::_coin, "Lounge", "sofa", 0);

    EXPECT_EQ(tracker->records.at(0).Dump(),
              R"({"eventName":"ad_tracking","tracking_type":"_reward","tracking_position":"spin",)"
              R"("tracking_result":"_fail","tracking_internet":"_no","tracking_remove_ads":"_yes"})");
    EXPECT_EQ(tracker->records.at(1)["index_decoration"], "_1");
    EXPECT_FALSE(tracker->records.at(1).Find("price"));
}

TEST_F(ServicesTest, AWebPageTakesThePlayerOutOfTheGameAndBackButAnAppLinkDoesNot) {
    ServiceUtility::OpenUrl("social://page/plumtarrow");
    EXPECT_FALSE(StepUntil([&] { return game->IsPaused(); }, 1));

    ServiceUtility::OpenUrl("https://plumtarrow.example");
    EXPECT_FALSE(game->IsPaused());
    EXPECT_TRUE(StepUntil([&] { return game->IsPaused(); }, 1));
    EXPECT_TRUE(StepUntil([&] { return !game->IsPaused(); }, 1));
}

} // namespace
} // namespace plum
