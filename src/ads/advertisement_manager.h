#pragma once

#include "core/singleton.h"
#include "core/text/date_time.h"
#include "engine/base/event.h"
#include "services/ad_types.h"

#include <functional>
#include <memory>
#include <string>

namespace plum {

class AdsLoading;
class AdStartUp;
class BaseAdManager;
class BaseBannerAdManager;
class NativeAdManager;
class NativeAdPlaces;
struct AdConfig;
enum class AdNetwork;
enum class NativeAdUIType;

/// Short, translated messages about ads for the player. Listen through `PerGame<AdMessages>()`.
struct AdMessages {
    Event<std::string> wanted;
};

/// The entry point for all advertising: decides for each call whether an ad may show, and tells the caller
/// how it ended.
///
/// `adWhere` names the placement in reports. Every request for a full-screen ad ends exactly once: inside the
/// call when it is refused, else on a later frame. Actions may be empty. They may run after the caller is
/// gone, so they must own what they use, or be wrapped in `WhileAlive`.
class AdvertisementManager : public ComponentSingleton<AdvertisementManager> {
public:
    static constexpr auto kPrefab = "ads/advertisement_manager";

    using Callback = std::function<void()>;

    bool IsRewardedVideoAvailable() const;
    bool IsRewardedInterstitialAdAvailable() const;
    bool IsInterstitialAvailable() const;
    bool IsOpenAdAvailable() const;
    bool IsBannerAvailable() const;
    /// Whether one has arrived in this run. It may be hidden now.
    bool HasBannerLoaded() const;
    bool IsBannerAdShowing() const;
    bool IsMrecAdShowing() const;

    /// Ads were removed by purchase.
    static bool IsNoAds();
    /// The ad-free hour is running.
    static bool IsFreeAdsTime();
    static float GetRemainingFreeAdsTime();
    /// `IsNoAds` or `IsFreeAdsTime`.
    static bool IsAdFree();
    static bool CanShowAds();
    /// Whether enough levels or seconds have passed to show an interstitial when a level ends or is left.
    bool ShouldShowInterAdOnWin() const;

    static const AdConfig& GetAdConfig();
    static bool IsNetworkEnabled(AdNetwork network);

    void ShowAppOpenAd(const std::string& adWhere, Callback onAdCloseEvent = {}, Callback onAdFailEvent = {});
    /// Always runs the close action, and then success or failure.
    void ShowInterstitialAd(const std::string& adWhere, Callback onAdCloseEvent = {},
                            Callback onAdSuccessEvent = {}, Callback onAdFailEvent = {});
    /// Success means the reward was earned; closing the ad early is a failure. When there is no ad and no
    /// fail action, the player sees a message.
    void ShowRewardedAd(const std::string& adWhere, Callback onAdSuccessEvent, Callback onAdFailEvent = {});
    /// Falls back to an interstitial.
    void ShowRewardedInterstitialAd(const std::string& adWhere, Callback onAdCloseEvent = {},
                                    Callback onAdSuccessEvent = {}, Callback onAdFailEvent = {});

    void ShowBannerAd(const std::string& adWhere);
    /// Any popup that closes brings the banner back, but not while `cover` is in view: it needs the place.
    void HideBannerAd(SceneObject* cover = nullptr);

    /// The first request only loads the rectangle. Margins and coordinates are in screen units.
    void ShowMrecAd(const std::string& adWhere, AdPosition position, float marginX, float marginY);
    void ShowMrecAd(const std::string& adWhere, float x, float y);
    void ShowMrecAdAtBottom(const std::string& adWhere);
    void ShowMrecAdOverBanner(const std::string& adWhere);
    void HideMrecAd();

    // How much the ads cover on this phone, as shares of the screen's height.

    /// 0 while no banner may show.
    float HeightOfBanner() const;
    /// How high the lower and the upper edge of the rectangle lie when it stands over the banner.
    static Vec2 EdgesOfMrecOverBanner();

    void InitNativeAd(SceneObject* parent, NativeAdUIType type);
    void ShowNativeAd(const std::string& adWhere, SceneObject* parent, NativeAdUIType type, float delayTime);
    NativeAdManager* GetNativeAdManager(const SceneObject* parent) const;
    void HideAllNativeAd();
    void DestroyAllNativeAd();

    /// Call it when a payment or the like is about to cover the game. The player does not leave, so the next
    /// return brings no ad.
    void ExpectReturn() { returnExpected = true; }

    void OnPopupShow() {}

    /// Hides the rectangle and shows the banner again, unless another screen needs its place.
    void OnPopupHide();

    /// The second network's SDK asks for consent; otherwise `UMPManager` does.
    bool useUMPFromMax = true;

private:
    class Request;

    void OnCreate() override;
    void OnStart() override;
    void OnPause(bool paused) override;

    bool MayShow(AdFormat format) const;
    void InitAdManagers(AdNetwork network);

    Ref<AdsLoading> adsLoading;
    bool autoDismissAdLoading = true;
    bool enableLog = false;

    FIELDS(AdvertisementManager, adsLoading, autoDismissAdLoading, useUMPFromMax, enableLog);

    Ref<AdStartUp> startUp;
    Ref<BaseAdManager> appOpen;
    Ref<BaseAdManager> interstitial;
    Ref<BaseAdManager> rewarded;
    Ref<BaseAdManager> rewardedInterstitial;
    Ref<BaseBannerAdManager> banner;
    Ref<BaseBannerAdManager> mrec;
    Ref<NativeAdPlaces> nativeAds;

    /// Local times.
    DateTime startTime;
    DateTime lastShowFullAdTime;
    /// Full-screen ads that were requested and have not ended. No app-open ad is shown while there are any.
    int openRequests = 0;
    bool returnExpected = false;
    /// Asked for, perhaps before its network was ready.
    bool bannerWanted = false;
    /// The screen that needs the banner's place; may be null.
    Ref<SceneObject> bannerCover;
};

inline AdvertisementManager& Ads() {
    return AdvertisementManager::Instance();
}

} // namespace plum
