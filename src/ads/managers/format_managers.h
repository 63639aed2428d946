#pragma once

#include "ads/managers/banner_ad_manager.h"

namespace plum {

class AdsLoading;

// The managers that take a loading overlay (which may be null) hide it as soon as their ad appears.

class AppOpenAdManager : public BaseAdManager {
public:
    explicit AppOpenAdManager(AdsLoading* overlay);
};

class InterstitialAdManager : public BaseAdManager {
public:
    explicit InterstitialAdManager(AdsLoading* overlay);
};

class RewardAdManager : public BaseAdManager {
public:
    explicit RewardAdManager(AdsLoading* overlay);
};

class RewardedInterstitialAdManager : public BaseAdManager {
public:
    RewardedInterstitialAdManager()
        : BaseAdManager("RewardedInterstitialAdManager", AdFormat::REWARDED_INTERSTITIAL) {}
};

class BannerAdManager : public BaseBannerAdManager {
public:
    BannerAdManager() : BaseBannerAdManager("BannerAdManager", AdFormat::BANNER) {}

private:
    bool ShouldShowOnLoad() const override { return true; }
};

class MrecAdManager : public BaseBannerAdManager {
public:
    MrecAdManager() : BaseBannerAdManager("MrecAdManager", AdFormat::MREC) {}

private:
    bool ShouldShowOnLoad() const override { return false; }
};

} // namespace plum
