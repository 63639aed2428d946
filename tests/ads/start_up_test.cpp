#include "ads/ump_manager.h"
#include "ads_test.h"
#include "core/events.h"
#include "engine/data/preferences.h"
#include "engine/data/resources.h"
#include "services/ad_kits.h"

namespace plum {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

using AdStartTest = AdsTest;

TEST_F(AdStartTest, NothingLoadsUntilRemoteValuesAndConsentArriveInEitherOrder) {
    ChangeServices(R"({"modes": {"remoteConfig": "silent"}})");
    for (const auto& [first, second] : {std::pair(KQEventId::UMPAgree, KQEventId::RemoteConfig),
                                        std::pair(KQEventId::RemoteConfig, KQEventId::UMPAgree)}) {
        NewGame();
        StartServices([](PlayerData&) { Ads().useUMPFromMax = false; });

        KQEventDispatcher::Notify(first);
        KQEventDispatcher::Notify(first);
        Step(10);
        EXPECT_THAT(Sent("admob", "start"), IsEmpty());
        EXPECT_THAT(Sent("max", "start"), IsEmpty());

        KQEventDispatcher::Notify(second);
        KQEventDispatcher::Notify(second);
        Step(10);
        EXPECT_TRUE(Ads().IsRewardedVideoAvailable());
        EXPECT_THAT(Sent("admob", "start"), SizeIs(1));
        EXPECT_THAT(Sent("max", "load"), SizeIs(3));
    }
}

TEST_F(AdStartTest, ANetworkThatHasNoAdsIsNotAskedAgainAtOnce) {
    SetOnBothNetworks(R"("neverFills": true)");
    StartAtLevel();
    StepSeconds(5);
    EXPECT_THAT(Sent("admob", "load"), SizeIs(4));
    EXPECT_THAT(Sent("max", "load"), SizeIs(3));
}

TEST_F(AdStartTest, TheGameStartsWithoutAdsOnAWeakDeviceOrWithASilentSdk) {
    for (const char* trouble : {R"({"modes": {"max": "silent"}})",
                                R"({"modes": {"max": "works"},
                                    "options": {"device": {"systemMemory": 100, "graphicsMemory": 100}}})"}) {
        SCOPED_TRACE(trouble);
        NewGame();
        ChangeServices(trouble);
        StartAsNewPlayer();

        EXPECT_THAT(Sent("admob", "load"), IsEmpty());
        AskForRewarded();
        EXPECT_EQ(Heard(), "fail");
    }
}

TEST_F(AdStartTest, AdsComeOnceAGameThatStartedOfflineIsOnline) {
    ChangeServices(R"({"modes": {"connectivity": "offline"}})");
    StartAsNewPlayer();
    AskForRewarded();
    EXPECT_EQ(Heard(), "fail");

    ChangeServices(R"({"modes": {"connectivity": "works"}})");
    EXPECT_TRUE(StepUntil([] { return Ads().IsRewardedVideoAvailable(); }, 15));
}

TEST_F(AdStartTest, AReturningPlayerSeesAnAdBeforeTheHomeScreen) {
    StartAtLevel();
    NewGame();
    resources::Override("scenes/HomeDesignScene", "[]");
    SetOnBothNetworks(R"("loadSeconds": 1)");
    StartGame();
    CloseInterstitial();
    WaitForScene("HomeDesignScene");

    EXPECT_THAT(Sent("admob", "show"), ElementsAre(Json("first-open")));
    EXPECT_THAT(Sent("analytics", "app_open_atstart"), SizeIs(1));
}

TEST_F(AdStartTest, TheServersConfigurationSetsOrderAndNetworks) {
    ChangeServices(R"({"remoteValues": {"adConfig": "{\"adPriority\": [\"MAX\"], \"adConfig\": [)"
                   R"({\"adNetwork\": \"MAX\", \"adFormat\": \"REWARDED\", \"adUnitIds\": [\"new\"]}]}"}})");
    StartAtLevel();

    EXPECT_THAT(Sent("max", "load"), ElementsAre(Json("new")));
    EXPECT_THAT(Sent("admob", "start"), IsEmpty());
    EXPECT_THAT(PlayerPreferences().GetString("adConfig"), testing::HasSubstr("new"));
}

TEST_F(AdStartTest, ABrokenOrEmptyConfigurationLeavesTheBuiltInOne) {
    for (const char* text : {"{", R"({"adConfig": []})", R"({"adConfig": [{"adNetwork": "NOBODY"}]})"}) {
        SCOPED_TRACE(text);
        NewGame();
        const Json values = Json::Map{{"adConfig", text}, {"winGameAdConfigs", "{}"}};
        ChangeServices(Json(Json::Map{{"remoteValues", values}}).Dump());
        StartAtLevel();

        EXPECT_EQ(ToJson(Ads().GetAdConfig()), ToJson(Asset<AdConfigTable>().adConfig));
        EXPECT_FALSE(PlayerPreferences().HasKey("adConfig"));
        EXPECT_FALSE(PlayerPreferences().HasKey("winGameAdConfigs"));
    }
}

TEST_F(AdStartTest, ConsentEndsOnceOnEveryPathAndAlwaysLetsTheGameGoOn) {
    struct Path {
        const char* settings;
        const char* button;
        const char* outcome;
        const char* event;
    };

    const Path paths[] = {
        {R"({"modes": {"consent": "fails"}})", nullptr, "agree failed", "UMP_consent_error"},
        {R"({"modes": {"consent": "works"}, "options": {"consent": {"formFails": true}}})", nullptr,
         "agree failed", "UMP_consent_show_error"},
        {R"({"options": {"consent": {"formFails": false}}})", "ConsentNo", "agree denied",
         "UMP_consent_denied"},
        {"{}", "ConsentYes", "agree consented", "UMP_consent_accepted"},
        {"{}", nullptr, "agree consented", nullptr},
    };

    StartAtLevel();
    KQEventDispatcher::Register(KQEventId::UMPAgree, &Ads(), [this](const EventArg&) { Hear("agree")(); });

    for (const Path& path : paths) {
        ChangeServices(path.settings);
        UMPManager::Instance().Init([this](bool given) { Hear(given ? "consented" : "failed")(); },
                                    Hear("denied"));
        if (path.button) {
            driver.Until(path.button);
            UMPManager::Instance().Init({}, {});
            driver.Tap(path.button);
        }
        Step(10);

        EXPECT_EQ(Heard(), path.outcome);
        EXPECT_THAT(Sent("analytics", path.event ? path.event : "UMP_consent_accepted"), SizeIs(1));
    }
}

/// Answers each update twice, and leaves its form open until the test closes it.
struct ScriptedConsent : ConsentKit {
    bool CanRequestAds() const override { return false; }

    void RequestUpdate(bool, Done done) override {
        done(std::nullopt);
        done(std::nullopt);
    }

    void ShowFormIfRequired(Done done) override {
        ++formsShown;
        dismissed = std::move(done);
    }

    bool IsFormOpen() const override { return formsShown > 0 && !closed; }

    Done dismissed;
    int formsShown = 0;
    bool closed = false;
};

TEST_F(AdStartTest, StartUpWaitsForAnyKitsFormWhichOpensOnce) {
    ChangeServices(R"({"modes": {"max": "silent"}})");
    const auto consent = std::make_shared<ScriptedConsent>();
    replaceServices = [&] { Provide<ConsentKit>(consent); };
    StartGame();
    UMPManager::Instance().Init({}, {});

    StepSeconds(30);
    EXPECT_EQ(consent->formsShown, 1);
    EXPECT_FALSE(driver.IsVisible("Play"));

    consent->closed = true;
    EXPECT_TRUE(StepUntil([this] { return driver.IsVisible("Play"); }));
}

TEST(AdConfigTest, OrdersEnabledEntriesWithUnlistedNetworksFirst) {
    AdConfig config = ParseRecord<AdConfig>(R"({"adConfig": [
        {"adNetwork": "MAX"}, {"adNetwork": "ADMOB"}, {"adNetwork": "META"},
        {"adNetwork": "ODEEO", "enable": false}]})")
                          .value();
    const auto order = [&config] {
        std::string names;
        for (const AdItemsByFormat byFormat = config.ItemsByPriority();
             const AdNetworkItem& item : byFormat.at(AdFormat::OPENAD)) {
            names += EnumName(item.adNetwork) + " ";
        }
        return names;
    };

    EXPECT_EQ(order(), "MAX ADMOB META ");
    config.adPriority = {{AdNetwork::ADMOB, AdNetwork::MAX}};
    EXPECT_EQ(order(), "META ADMOB MAX ");
    config.adFormatPriority = {{AdFormat::OPENAD, {{AdNetwork::MAX, AdNetwork::META, AdNetwork::ADMOB}}}};
    EXPECT_EQ(order(), "MAX META ADMOB ");
}

TEST(AdConfigTest, ANetworkSettingWithoutAValueGivesTheDefault) {
    const AdConfig config{.adNetworkConfig = {{AdNetwork::MAX, {{"bare", {}}, {"set", "1"}}}}};
    const AdNetworkConfig& settings = *config.GetConfig(AdNetwork::MAX);

    EXPECT_EQ(config.GetConfig(AdNetwork::ADMOB), nullptr);
    EXPECT_TRUE(settings.Has("bare"));
    EXPECT_EQ(settings.Get("bare", "x"), "x");
    EXPECT_EQ(settings.Get("set", "x"), "1");
}

TEST(AdConfigTest, TheFirstMatchingWinRuleIsChosen) {
    const WinGameAdConfigs rules = ParseRecord<WinGameAdConfigs>(R"({"configs": [
        {"condition": {"type": 0, "levelStart": 1, "levelEnd": 10}, "winGameAdCount": 7},
        {"condition": {"type": 1, "timePlayed": 300}, "winGameAdCount": 8}]})")
                                       .value();

    EXPECT_EQ(rules.GetCurrent(10, 400).winGameAdCount, 7);
    EXPECT_EQ(rules.GetCurrent(12, 300).winGameAdCount, 8);
    EXPECT_EQ(rules.GetCurrent(12, 100).winGameAdCount, 2);
}

} // namespace
} // namespace plum
