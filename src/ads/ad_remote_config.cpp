#include "ads/ad_remote_config.h"

#include "core/platform/device_quality.h"
#include "core/util/logger.h"
#include "engine/data/preferences.h"
#include "engine/data/resources.h"

namespace plum {

namespace {

// The keys on the server, and in the preferences.
constexpr auto kAdConfigKey = "adConfig";
constexpr auto kWinGameKey = "winGameAdConfigs";

} // namespace

std::vector<RemoteRow> AdvertisementRemoteConfigHandler::Rows() {
    DeviceLimits& device = DeviceLimits::Instance();
    return {
        {"levelStartAds", &levelStartAds},
        {"showadsall", &showadsall},
        {"wingame_ads", &wingame_ads},
        {"showpopupadsgem", &showpopupadsgem},
        {"winGameAdType", &winGameAdType},
        {"winGameAdCount", &winGameAdCount},
        {"winGameAdPeriod", &winGameAdPeriod},
        {"showAdsBeforeShowWin", &showAdsBeforeShowWin},
        {"useIAR", &useIAR},
        {"appOpenAd", &appOpenAd},
        {"showOpenAdAtStart", &showOpenAdAtStart},
        {"fullAd", &fullAd},
        {"rewardedInterAd", &rewardedInterAd},
        {"nativeAd", &nativeAd},
        {"bannerAd", &bannerAd},
        {"mrecAd", &mrecAd},
        {"audioAd", &audioAd},
        {"collapsibleBannerAd", &collapsibleBannerAd},
        {"appShowAds", &appShowAds},
        {"showStartUpPopup", &showStartUpPopup},
        {"showMockUpAd", &showMockUpAd},
        {"bannerHideInsteadOfDestroy", &bannerHideInsteadOfDestroy},
        {"enableDebugLog", &enableDebugLog},
        {"skipfullads", &skipfullads},
        {"onOffCheckInternet", &onOffCheckInternet},
        {"adRetryMax", &retryMax},
        {"adRetryDelay", &retryDelay},
        {"lowEndRamMinimum", &device.lowEndRamMinimum},
        {"lowEndGpuMinimum", &device.lowEndGpuMinimum},
        {"criticalResetFlagMinute", &device.criticalResetFlagMinute},
        {"forceQuitOnLowMemory", &forceQuitOnLowMemory},
    };
}

RemoteValues AdvertisementRemoteConfigHandler::GetDefaults() {
    adConfig = Asset<AdConfigTable>().adConfig;
    winGameAdConfigs = WinGameAdConfigTable::Instance().config;

    RemoteValues defaults = DefaultsOf(Rows());
    defaults.emplace_back(kAdConfigKey, ToJson(adConfig).Dump());
    defaults.emplace_back(kWinGameKey, ToJson(winGameAdConfigs).Dump());
    return defaults;
}

void AdvertisementRemoteConfigHandler::HandleData(const RemoteConfigService& remoteConfig) {
    ReadRows(Rows(), remoteConfig);
    ReadAdConfig(remoteConfig.GetString(kAdConfigKey));
    ReadWinGameAdConfigs(remoteConfig.GetString(kWinGameKey));
}

void AdvertisementRemoteConfigHandler::ReadAdConfig(const std::string& text) {
    if (text.empty()) {
        return;
    }

    std::optional<AdConfig> received = ParseRecord<AdConfig>(text);
    if (!received) {
        Logger::Error("AdConfig does not exist");
    } else if (!received->adConfig.empty()) {
        adConfig = std::move(*received);
        PlayerPreferences().SetString(kAdConfigKey, text);
    }
}

void AdvertisementRemoteConfigHandler::ReadWinGameAdConfigs(const std::string& text) {
    if (text.empty()) {
        return;
    }

    std::optional<WinGameAdConfigs> received = ParseRecord<WinGameAdConfigs>(text);
    if (!received) {
        Logger::Error("WinGameAdConfigs does not exist");
    } else if (received->configs) {
        winGameAdConfigs = std::move(*received);
        PlayerPreferences().SetString(kWinGameKey, text);
    }
}

std::vector<RemoteRow> AdButtonRemoteConfigHandler::Rows() {
    return {
        {"kqbutton_show_ad", &kqbutton_show_ad},   {"kqbutton_level", &kqbutton_level},
        {"kqbutton_playtime", &kqbutton_playtime}, {"kqbutton_rewarded", &kqbutton_rewarded},
        {"kqbutton_iap", &kqbutton_iap},           {"kqbutton_hour_start", &kqbutton_hour_start},
        {"kqbutton_hour_end", &kqbutton_hour_end}, {"kqbutton_ad_period", &kqbutton_ad_period},
    };
}

RemoteValues AdButtonRemoteConfigHandler::GetDefaults() {
    return DefaultsOf(Rows());
}

void AdButtonRemoteConfigHandler::HandleData(const RemoteConfigService& remoteConfig) {
    ReadRows(Rows(), remoteConfig);
}

} // namespace plum
