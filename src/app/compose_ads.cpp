#include "ads/ad_remote_config.h"
#include "ads/advertisement_manager.h"
#include "ads/tracking/tracker.h"
#include "ads/ump_manager.h"
#include "app/areas.h"
#include "app/startup.h"
#include "core/analytics/analytics.h"
#include "core/hooks.h"
#include "services/ad_kits.h"
#include "ui/popup/popup_utility.h"

namespace plum {

namespace {

class Trackers : public EventTracker {
public:
    void LogEvent(const std::string& name) override { Tracker::LogEvent(name); }

    void LogRecord(const Json& record) override { Tracker::LogRecord(record); }

    void SetUserProperties(const Analytics::USER_PROPERTIES& property) override {
        Tracker::SetUserProperties(property);
    }

    void TrackLevelStart(int level) override { Tracker::TrackLevelStart(level); }

    void TrackLevelWin(int level, DateTime levelStartTime) override {
        Tracker::TrackLevelWin(level, levelStartTime);
    }

    void TrackLevelFail(int level, int failCount, DateTime levelStartTime) override {
        Tracker::TrackLevelFail(level, failCount, levelStartTime);
    }
};

class AdsAtStart : public StartupAds {
public:
    bool UseUMPFromMax() const override { return Ads().useUMPFromMax; }

    void AskForConsent(std::function<void(bool consented)> done) override {
        UMPManager::Instance().Init(done, [done] { done(false); });
    }

    bool IsConsentFormOpen() const override {
        return Service<AdChannelKit>().IsConsentFormOpen() || Service<ConsentKit>().IsFormOpen();
    }

    bool ShowOpenAdAtStart() const override { return AdSettings().showOpenAdAtStart; }

    void ShowAppOpenAd(std::function<void()> onClose) override {
        Ads().ShowAppOpenAd("GameStart", std::move(onClose));
    }
};

} // namespace

void ComposeAds() {
    Provide<EventTracker>(std::make_shared<Trackers>());
    Provide<StartupAds>(std::make_shared<AdsAtStart>());

    RemoteConfig::AddHandler(AdSettings());
    RemoteConfig::AddHandler(AdButtonRemoteConfigHandler::Instance());

    Hooks().loadingScreenShown.Add(nullptr, [] {
        Ads().HideBannerAd();
        Ads().HideMrecAd();
    });
    Hooks().loadingScreenHidden.Add(nullptr, [](const std::string& scene) { Ads().ShowBannerAd(scene); });
    Hooks().storeCardComing.Add(nullptr, [] { Ads().ExpectReturn(); });
    PerGame<AdMessages>().wanted.Add(nullptr, &PopupUtility::OpenPopupLiteMessage);
}

} // namespace plum
