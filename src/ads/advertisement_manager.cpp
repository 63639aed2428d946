// Start-up and rules of `AdvertisementManager`, and the ads that stay on the screen. Full-screen ads are in
// advertisement_full_screen.cpp.

#include "ads/advertisement_manager.h"

#include "ads/ad_button.h"
#include "ads/ad_remote_config.h"
#include "ads/ad_start_up.h"
#include "ads/ads_loading.h"
#include "ads/managers/format_managers.h"
#include "ads/native/native_ad_places.h"
#include "core/platform/device_quality.h"
#include "core/records/player_data.h"
#include "core/scenes/scene_loader.h"
#include "engine/base/lists.h"
#include "engine/data/resources.h"
#include "engine/graphics/camera.h"

namespace plum {

REGISTER_COMPONENT(AdvertisementManager);

namespace {

// Screen units between the rectangle and the bottom edge.
constexpr float kMarginAtBottom = 40;
constexpr float kMarginOverBanner = 120;

float ScreenHeightInUnits() {
    return Viewport().Size().y / PixelsPerScreenUnit();
}

bool IsDeviceQualified() {
    return !DeviceQualifyManager::Instance().IsDeviceNotQualify();
}

int PlayerLevel() {
    return PlayerData::Current().match3Data.level;
}

void Announce(const std::string& crashLine, std::string_view logLine) {
    KQTracker::CrashlyticsLog(crashLine);
    Logger::Error(logLine);
}

/// `crashName` and `logName` are the format's names in the crash report and in the log.
void TakeAway(BaseAdManager& manager, std::string_view crashName, std::string_view logName) {
    const bool hide = AdSettings().bannerHideInsteadOfDestroy;
    const char* verb = hide ? "Hide" : "Destroy";
    Announce(fmt::format("{} {} Ad", verb, crashName), fmt::format("{} {} ad", verb, logName));
    Guarded("ad view", [&] { hide ? manager.Hide() : manager.Destroy(); });
}

} // namespace

void AdvertisementManager::OnCreate() {
    ComponentSingleton::OnCreate();
    if (!IsInstance()) {
        return;
    }

    startTime = DateTimeUtility::GetNow();
    lastShowFullAdTime = startTime;
    AdButtonUtility::StartPlayTime();

    SceneObject* host = SceneObject::Create("AdManagers", Owner());
    startUp = host->AddComponent<AdStartUp>();
    appOpen = host->AddComponent<AppOpenAdManager>(adsLoading);
    interstitial = host->AddComponent<InterstitialAdManager>(adsLoading);
    rewarded = host->AddComponent<RewardAdManager>(adsLoading);
    rewardedInterstitial = host->AddComponent<RewardedInterstitialAdManager>();
    banner = host->AddComponent<BannerAdManager>();
    mrec = host->AddComponent<MrecAdManager>();
    nativeAds = host->AddComponent<NativeAdPlaces>(startUp);

    startUp->networkReady.Add(this, &AdvertisementManager::InitAdManagers);
}

void AdvertisementManager::OnStart() {
    if (!IsInstance()) {
        return;
    }

    Logger::ErrorFormat("isLowEndDevice={}",
                        DeviceQualifyManager::Instance().IsLowEndDevice() ? "True" : "False");
    if (!IsDeviceQualified()) {
        KQTracker::CrashlyticsLog("Device Not Qualify, Dont Load Ads");
        return;
    }

    KQTracker::CrashlyticsLog("Start Advertisement Manager");
    startUp->Begin({.useUMPFromMax = useUMPFromMax, .enableLog = enableLog});
    AdButtonUtility::SaveShowAdTime();
}

void AdvertisementManager::InitAdManagers(AdNetwork network) {
    const AdvertisementRemoteConfigHandler& settings = AdSettings();
    const AdParameters atBottom{.adPosition = AdPosition::Bottom};

    if (settings.bannerAd) {
        const AdNetworkItems items = startUp->ItemsOf(AdFormat::BANNER);
        banner->Init(items, network, atBottom);
        // Asked any earlier, the first network would refuse, and be asked again only seconds later.
        if (bannerWanted && !items.empty() && items.front().adNetwork == network) {
            ShowBannerAd(LoadSceneUtility::CurrentSceneName());
        }
    }
    interstitial->Init(startUp->ItemsOf(AdFormat::INTERSTITIAL), network);
    rewarded->Init(startUp->ItemsOf(AdFormat::REWARDED), network);
    rewardedInterstitial->Init(startUp->ItemsOf(AdFormat::REWARDED_INTERSTITIAL), network);
    if (settings.appOpenAd) {
        appOpen->Init(startUp->ItemsOf(AdFormat::OPENAD), network);
    }
    if (settings.mrecAd) {
        mrec->Init(startUp->ItemsOf(AdFormat::MREC), network, atBottom);
    }
}

const AdConfig& AdvertisementManager::GetAdConfig() {
    const AdConfig& remote = AdSettings().adConfig;
    return remote.adConfig.empty() ? Asset<AdConfigTable>().adConfig : remote;
}

bool AdvertisementManager::IsNetworkEnabled(AdNetwork network) {
    const AdPriority& networks = GetAdConfig().adPriority;
    return !networks || Contains(*networks, network);
}

bool AdvertisementManager::IsRewardedVideoAvailable() const {
    return rewarded->Available();
}

bool AdvertisementManager::IsRewardedInterstitialAdAvailable() const {
    return rewardedInterstitial->Available();
}

bool AdvertisementManager::IsInterstitialAvailable() const {
    return interstitial->Available();
}

bool AdvertisementManager::IsOpenAdAvailable() const {
    return appOpen->Available();
}

bool AdvertisementManager::IsBannerAvailable() const {
    return banner->Available();
}

bool AdvertisementManager::HasBannerLoaded() const {
    return banner->HasLoaded();
}

bool AdvertisementManager::IsBannerAdShowing() const {
    return banner->IsShowing();
}

bool AdvertisementManager::IsMrecAdShowing() const {
    return mrec->IsShowing();
}

bool AdvertisementManager::IsNoAds() {
    return PlayerData::Current().noAds;
}

bool AdvertisementManager::IsFreeAdsTime() {
    return GetRemainingFreeAdsTime() > 0;
}

float AdvertisementManager::GetRemainingFreeAdsTime() {
    const DateTime end = DateTimeUtility::Get(PlayerData::Current().removeAds1dExpiredTime);
    return static_cast<float>(std::max((end - DateTimeUtility::GetUtcNow()).TotalSeconds(), 0.0));
}

bool AdvertisementManager::IsAdFree() {
    return IsNoAds() || IsFreeAdsTime();
}

bool AdvertisementManager::CanShowAds() {
    return !IsNoAds() && PlayerLevel() >= AdSettings().levelStartAds && AdSettings().appShowAds;
}

bool AdvertisementManager::MayShow(AdFormat format) const {
    if (!IsDeviceQualified()) {
        return false;
    }

    const AdvertisementRemoteConfigHandler& settings = AdSettings();
    const bool unasked = settings.appShowAds && !IsAdFree();
    const bool farEnough = PlayerLevel() >= settings.levelStartAds;

    switch (format) {
    case AdFormat::REWARDED: return IsRewardedVideoAvailable();
    case AdFormat::OPENAD: return IsOpenAdAvailable() && unasked && settings.appOpenAd;
    case AdFormat::INTERSTITIAL: return IsInterstitialAvailable() && unasked && settings.fullAd;
    case AdFormat::REWARDED_INTERSTITIAL:
        return IsRewardedInterstitialAdAvailable() && unasked && settings.rewardedInterAd;
    case AdFormat::BANNER: return unasked && settings.bannerAd && farEnough;
    case AdFormat::MREC: return unasked && settings.mrecAd && farEnough;
    case AdFormat::NATIVEAD: return settings.appShowAds && settings.nativeAd;
    case AdFormat::AUDIO_ICON: break;
    }
    return false;
}

bool AdvertisementManager::ShouldShowInterAdOnWin() const {
    const AdvertisementRemoteConfigHandler& settings = AdSettings();
    if (!IsDeviceQualified() || IsAdFree()) {
        return false;
    }
    if (settings.skipfullads || !settings.fullAd || PlayerLevel() < settings.levelStartAds) {
        return false;
    }

    // Constant on purpose. If each ad updated it, there would be no ad on a retry or on returning home.
    constexpr int kLastLevelShowAd = 1;
    const bool enoughLevels = PlayerLevel() - kLastLevelShowAd >= settings.winGameAdCount;
    const bool enoughTime =
        (DateTimeUtility::GetNow() - lastShowFullAdTime).WholeSeconds() >= settings.winGameAdPeriod;

    switch (settings.winGameAdType) {
    case 0: return enoughLevels;
    case 1: return enoughTime;
    case 2: return enoughLevels && enoughTime;
    default: return true;
    }
}

void AdvertisementManager::ShowBannerAd(const std::string& /*adWhere*/) {
    bannerWanted = true;
    bannerCover = nullptr;
    if (MayShow(AdFormat::BANNER)) {
        Announce("Show Banner Ad", "Load banner ad");
        banner->Show();
    }
}

void AdvertisementManager::HideBannerAd(SceneObject* cover) {
    bannerWanted = false;
    bannerCover = cover;
    TakeAway(*banner, "Banner", "banner");
}

void AdvertisementManager::ShowMrecAd(const std::string& /*adWhere*/, AdPosition position, float marginX,
                                      float marginY) {
    if (MayShow(AdFormat::MREC)) {
        Announce("Show mrec Ad", "Load mrec ad");
        mrec->ShowAt(position, {marginX, marginY});
    }
}

void AdvertisementManager::ShowMrecAd(const std::string& /*adWhere*/, float x, float y) {
    if (MayShow(AdFormat::MREC)) {
        Announce("Show mrec Ad", "Load mrec ad");
        mrec->ShowAt({.coordinatePosition = Vec2(x, y)});
    }
}

void AdvertisementManager::ShowMrecAdAtBottom(const std::string& adWhere) {
    ShowMrecAd(adWhere, AdPosition::Bottom, 0, kMarginAtBottom);
}

void AdvertisementManager::ShowMrecAdOverBanner(const std::string& adWhere) {
    ShowMrecAd(adWhere, AdPosition::Bottom, 0, kMarginOverBanner);
}

void AdvertisementManager::HideMrecAd() {
    TakeAway(*mrec, "mrec", "mrec");
}

float AdvertisementManager::HeightOfBanner() const {
    return MayShow(AdFormat::BANNER) ? AdViewSize(AdFormat::BANNER).y / ScreenHeightInUnits() : 0;
}

Vec2 AdvertisementManager::EdgesOfMrecOverBanner() {
    return Vec2(kMarginOverBanner, kMarginOverBanner + AdViewSize(AdFormat::MREC).y) / ScreenHeightInUnits();
}

void AdvertisementManager::OnPopupHide() {
    HideMrecAd();
    const bool isCovered = bannerCover && bannerCover->IsActive() && !bannerCover->IsDoomed();
    // The banner would lie above the loading screen, and returns when that has opened.
    if (!isCovered && !LoadSceneUtility::IsChanging()) {
        ShowBannerAd(LoadSceneUtility::CurrentSceneName());
    }
}

void AdvertisementManager::InitNativeAd(SceneObject* parent, NativeAdUIType /*type*/) {
    nativeAds->Prepare(parent);
}

void AdvertisementManager::ShowNativeAd(const std::string& /*adWhere*/, SceneObject* parent,
                                        NativeAdUIType type, float delayTime) {
    if (MayShow(AdFormat::NATIVEAD)) {
        nativeAds->Show(parent, type, delayTime);
    }
}

NativeAdManager* AdvertisementManager::GetNativeAdManager(const SceneObject* parent) const {
    return nativeAds->Find(parent);
}

void AdvertisementManager::HideAllNativeAd() {
    KQTracker::CrashlyticsLog("Hide all native ad");
    nativeAds->HideAll();
}

void AdvertisementManager::DestroyAllNativeAd() {
    KQTracker::CrashlyticsLog("Destroy all native ad");
    nativeAds->DestroyAll();
}

} // namespace plum
