#include "ads/ad_start_up.h"

#include "ads/ad_remote_config.h"
#include "ads/advertisement_manager.h"
#include "ads/tracking/kq_tracker.h"
#include "core/events.h"
#include "core/util/logger.h"
#include "core/util/service_utility.h"
#include "services/ad_kits.h"

namespace plum {

namespace {

void LogMaxReady() {
    Logger::Error("MAX SDK initialized");
    KQTracker::CrashlyticsLog("Init MAX Ad");
}

void LogOrder(const AdConfig& config, const AdItemsByFormat& byFormat) {
    constexpr WriteOptions kByName{.enumsByName = true};
    for (const auto& [format, items] : byFormat) {
        Logger::ErrorFormat("ad format = {}, priority = {}, config = {}", EnumName(format),
                            ToJson(config.GetPriority(format), kByName).Dump(),
                            ToJson(items, kByName).Dump());
    }
}

} // namespace

void AdStartUp::Begin(Options beginOptions) {
    options = beginOptions;
    KQEventDispatcher::Register(KQEventId::RemoteConfig, this, [this](const EventArg&) { OnRemoteConfig(); });
    KQEventDispatcher::Register(KQEventId::UMPAgree, this, [this](const EventArg&) { OnConsent(); });
    StartRoutine(LogConnectionChanges());
}

Routine AdStartUp::LogConnectionChanges() {
    bool online = ServiceUtility::InternetAvailable();
    while (true) {
        co_await RealSeconds(1);
        if (online != ServiceUtility::InternetAvailable()) {
            online = !online;
            LogWarning("InternetReachabilityVerifier = {}", online ? "NetVerified" : "Offline");
        }
    }
}

AdNetworkItems AdStartUp::ItemsOf(AdFormat format) const {
    return adConfigDic && adConfigDic->contains(format) ? adConfigDic->at(format) : AdNetworkItems();
}

void AdStartUp::OnRemoteConfig() {
    Logger::Error("Remote config fetched! Call Init ads");
    Logger::EnableLog() = options.enableLog || AdSettings().enableDebugLog;

    if (shouldInit == Handshake::ConsentFirst) {
        InitAdvertisement();
        return;
    }

    shouldInit = Handshake::RemoteConfigFirst;
    if (options.useUMPFromMax) {
        Guarded("ad kit", [this] { InitMaxSdk(); });
    }
}

void AdStartUp::OnConsent() {
    Logger::Error("UMP agree! Call Init ads");
    if (shouldInit == Handshake::RemoteConfigFirst) {
        InitAdvertisement();
    } else {
        shouldInit = Handshake::ConsentFirst;
    }
}

void AdStartUp::InitAdvertisement() {
    shouldInit = Handshake::Waiting;
    KQTracker::CrashlyticsLog("Init Advertisement Manager");
    Logger::Error("Advertisement init");

    const AdConfig& config = AdvertisementManager::GetAdConfig();
    adConfigDic = config.ItemsByPriority();
    LogOrder(config, *adConfigDic);

    if (AdvertisementManager::IsNetworkEnabled(AdNetwork::ADMOB)) {
        Guarded("ad kit", [this] { InitAdmob(); });
    }
    if (AdvertisementManager::IsNetworkEnabled(AdNetwork::MAX)) {
        Guarded("ad kit", [this] { InitMax(); });
    }
    KQTracker::CrashlyticsLog("Init Advertisement Manager Finished");
}

void AdStartUp::InitAdmob() {
    if (isNetworkInit.insert(AdNetwork::ADMOB).second) {
        Service<AdObjectKit>().Initialize(WhileAlive(this, [this] { OnAdmobReady(); }));
    } else {
        OnAdmobReady();
    }
}

void AdStartUp::OnAdmobReady() {
    Logger::Error("Admob initialized");
    KQTracker::CrashlyticsLog("Init Admob Ad");
    InitAdManagers(AdNetwork::ADMOB);
    Service<AdObjectKit>().SetVolume(1);
}

void AdStartUp::InitMax() {
    if (isNetworkInit.contains(AdNetwork::MAX) && Service<AdChannelKit>().IsInitialized()) {
        LogMaxReady();
        InitAdManagers(AdNetwork::MAX);
    } else {
        InitMaxSdk();
    }
}

void AdStartUp::InitMaxSdk() {
    AdChannelKit& kit = Service<AdChannelKit>();
    if (kit.IsInitialized() || !isNetworkInit.insert(AdNetwork::MAX).second) {
        return;
    }

    kit.Initialize(WhileAlive(this, [this] {
        LogMaxReady();
        KQEventDispatcher::Notify(KQEventId::UMPAgree);
        InitAdManagers(AdNetwork::MAX);
    }));
}

void AdStartUp::InitAdManagers(AdNetwork network) {
    networkReady.Raise(network);
    Logger::Error("Ad managers initialized, adNetwork: " + EnumName(network));
}

} // namespace plum
