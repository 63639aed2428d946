#pragma once

#include "ads/ad_config.h"
#include "ads/win_game_ad_config.h"
#include "core/platform/remote_config.h"

namespace plum {

/// Every advertising setting that the server may change. The device thresholds go into `DeviceLimits`.
class AdvertisementRemoteConfigHandler : public BaseRemoteConfigHandler,
                                         public Singleton<AdvertisementRemoteConfigHandler> {
public:
    RemoteValues GetDefaults() override;
    void HandleData(const RemoteConfigService& remoteConfig) override;

    /// Switches all ads on or off, except rewarded ones.
    bool appShowAds = true;
    bool appOpenAd = true;
    bool showOpenAdAtStart = true;
    bool fullAd = true;
    bool rewardedInterAd = false;
    bool nativeAd = false;
    bool bannerAd = true;
    bool mrecAd = true;
    bool collapsibleBannerAd = false;
    bool bannerHideInsteadOfDestroy = true;

    /// The first level with a banner, a rectangle and an ad after a win.
    int levelStartAds = 3;
    /// 0 means more ads: the level flow then skips `ShouldShowInterAdOnWin`.
    int showadsall = 1;
    /// What spaces out the ads after a win: 0 levels, 1 seconds, 2 both.
    int winGameAdType = 0;
    int winGameAdCount = 1;
    int winGameAdPeriod = 40;
    bool showAdsBeforeShowWin = true;
    /// No interstitials after levels or from buttons.
    bool skipfullads = false;

    /// How often a failed load is tried at most, and the seconds between tries.
    int retryMax = 10;
    int retryDelay = 10;
    bool enableDebugLog = false;
    /// The store's review card in place of the game's own rating popup.
    bool useIAR = false;

    AdConfig adConfig;

    // The server still sends these; nothing reads them.
    bool showpopupadsgem = false;
    int wingame_ads = 1;
    bool audioAd = false;
    bool showStartUpPopup = false;
    bool showMockUpAd = false;
    bool onOffCheckInternet = false;
    bool forceQuitOnLowMemory = true;
    WinGameAdConfigs winGameAdConfigs;

private:
    std::vector<RemoteRow> Rows();
    void ReadAdConfig(const std::string& text);
    void ReadWinGameAdConfigs(const std::string& text);
};

/// When an `AdButton` may bring up an interstitial.
class AdButtonRemoteConfigHandler : public BaseRemoteConfigHandler,
                                    public Singleton<AdButtonRemoteConfigHandler> {
public:
    RemoteValues GetDefaults() override;
    void HandleData(const RemoteConfigService& remoteConfig) override;

    bool kqbutton_show_ad = true;
    int kqbutton_level = 5;
    /// Seconds since start-up.
    int kqbutton_playtime = 90;
    /// Players who have watched more rewarded ads, or spent more dollars, get no ad.
    int kqbutton_rewarded = 10000;
    int kqbutton_iap = 1000;
    /// Local hours, both included.
    int kqbutton_hour_start = 0;
    int kqbutton_hour_end = 24;
    /// Seconds since the last full-screen ad.
    int kqbutton_ad_period = 90;

private:
    std::vector<RemoteRow> Rows();
};

inline AdvertisementRemoteConfigHandler& AdSettings() {
    return AdvertisementRemoteConfigHandler::Instance();
}

} // namespace plum
