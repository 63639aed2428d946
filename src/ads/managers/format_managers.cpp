#include "ads/managers/format_managers.h"

#include "ads/ads_loading.h"
#include "ads/tracking/tracker.h"

namespace plum {

namespace {

/// A callback that ignores its arguments and sends an analytics event.
auto Reports(const char* event) {
    return [event](const auto&...) { Tracker::LogEvent(event); };
}

AdUnitCallback Hides(Ref<AdsLoading> overlay, AdUnitCallback first = {}) {
    return [overlay, first](const std::string& adUnitId) {
        Invoke(first, adUnitId);
        if (overlay) {
            overlay->Hide();
        }
    };
}

} // namespace

AppOpenAdManager::AppOpenAdManager(AdsLoading* overlay)
    : BaseAdManager("AppOpenAdManager", AdFormat::OPENAD) {
    callbacks.onAdShowed = Hides(overlay);
}

InterstitialAdManager::InterstitialAdManager(AdsLoading* overlay)
    : BaseAdManager("InterstitialAdManager", AdFormat::INTERSTITIAL) {
    callbacks.onAdLoaded = Reports("ad_inter_load_success");
    callbacks.onAdClicked = Reports("ad_inter_click");
    callbacks.onAdFailToLoad = Reports("ad_inter_load_fail");
    callbacks.onAdShowed = Hides(overlay, Reports("ad_inter_show"));
}

RewardAdManager::RewardAdManager(AdsLoading* overlay) : BaseAdManager("RewardAdManager", AdFormat::REWARDED) {
    callbacks.onAdLoaded = Reports("ads_reward_load");
    callbacks.onAdClicked = Reports("ads_reward_click");
    callbacks.onAdShowed = Hides(overlay, Reports("ads_reward_show_success"));
    onAdFailToDisplay = Reports("ads_reward_show_fail");
}

} // namespace plum
