#include "ads/adapters/ad_adapter.h"

#include "ads/ad_remote_config.h"
#include "engine/base/text.h"
#include "engine/data/preferences.h"

namespace plum {

namespace {

constexpr int kSilenceFrames = static_cast<int>(BaseAdAdapter::kSilenceSeconds * kTicksPerSecond);

bool IsFullScreen(AdFormat format) {
    return format != AdFormat::BANNER && format != AdFormat::MREC && format != AdFormat::NATIVEAD;
}

} // namespace

std::optional<AdPlace> AdParameters::Place() const {
    if (adPosition) {
        const bool known = *adPosition >= AdPosition::Top && *adPosition <= AdPosition::Center;
        return known ? *adPosition : AdPosition::Bottom;
    }
    if (coordinatePosition) {
        return AdCorner{static_cast<int>(coordinatePosition->x), static_cast<int>(coordinatePosition->y)};
    }
    return std::nullopt;
}

void BaseAdAdapter::Init(Component* manager, const AdNetworkItem& config, const AdParameters& parameters) {
    adManager = manager;
    adConfig = config;
    extraParameters = parameters;
    retryCount = 0;

    std::vector<std::string> adUnitIds = config.adUnitIds;
    std::erase(adUnitIds, "");
    BaseAdLoader::Init(std::move(adUnitIds));

    if (!std::exchange(initialized, true)) {
        if (IsFullScreen(format)) {
            Game::Current().frameBegan.Add(this, &BaseAdAdapter::OnFrame);
            Game::Current().playerReturned.Add(this, &BaseAdAdapter::OnPlayerReturned);
        }
        InitInternal();
    }
}

void BaseAdAdapter::LoadAd() {
    log(" Load ad ==> call load ad");
    if (isLoading) {
        log(" Load ad ==> ad loading!!! => do no thing!");
    } else if (Available()) {
        log(" Load ad ==> ad available!!! => do no thing!");
    } else {
        adManager->StartRoutine(LoadWithRetries());
    }
}

Routine BaseAdAdapter::LoadWithRetries() {
    isLoading = true;
    while (true) {
        log(" Load ad ==> start load ad");
        const AdRequest pass;
        co_await RequestAd(pass);

        if (pass.Value()) {
            Keep(pass.Value());
            co_return;
        }
        if (++retryCount >= AdSettings().retryMax) {
            break;
        }

        log(" No ad available!!! => retry request after {}s", AdSettings().retryDelay);
        retryTime = GameClock().RealTime() + AdSettings().retryDelay;
        co_await Until([this] { return GameClock().RealTime() >= retryTime; });
        log(" => retry request");
    }

    isLoading = false;
    log(" reach max retry count!!! => stop request");
    log(" Load ad ==> ad failed to load");
    Invoke(callbacks.onAdFailToLoad, adUnitId);
}

void BaseAdAdapter::LoadAd(const std::string& configuredId, AdRequest request) {
    log.ToBoth(" load ad id " + configuredId);
    completionSource = std::move(request);
    LoadAdInternal(std::string(Trim(configuredId)));
}

void BaseAdAdapter::Keep(AdResponse response) {
    log(" Load ad ==> ad loaded");
    ad = std::move(response.ad);
    adUnitId = std::move(response.id);
    loadTime = DateTimeUtility::GetUtcNow();
    isLoading = false;
    Guarded(log.name, [this] { Invoke(callbacks.onAdLoaded); });
}

void BaseAdAdapter::Show(AdOutcome showOutcome) {
    log(" ===> AD SHOW id={}", adUnitId);
    log.ToCrashReport(" show ad id " + adUnitId);
    outcome = std::move(showOutcome);
    isShowingAd = true;
    // The return itself may bring up an ad.
    hasJustReturned = false;
    framesLeft = IsFullScreen(format) ? kSilenceFrames : 0;

    try {
        ShowInternal();
    } catch (const std::exception& error) {
        LogWarning("{} could not show its ad: {}", log.name, error.what());
        AbandonShow();
    }
}

void BaseAdAdapter::Hide() {
    log(" hide ad");
    if (std::exchange(isShowingAd, false) && ad) {
        HideInternal();
    }
}

void BaseAdAdapter::Destroy() {
    log(" destroy ad");
    if (std::exchange(isShowingAd, false) && ad) {
        DestroyInternal();
    }
}

void BaseAdAdapter::OnOpened() {
    if (IsFullScreen(format)) {
        if (!isShowingAd || hold) {
            framesLeft = 0;
            log(" opened again, or after it was given up");
            return;
        }
        // A report that has waited for the player's return does not tell whether the ad is still there.
        framesLeft = hasJustReturned ? kSilenceFrames : 0;
        hold.emplace();
    }
    Invoke(callbacks.onAdShowed, adUnitId);
}

void BaseAdAdapter::OnClosed() {
    if (isShowingAd) {
        EndWatch();
        Hide();
        Invoke(outcome.onAdClose, std::string(adUnitId));
    }
}

void BaseAdAdapter::OnFailedToDisplay() {
    if (isShowingAd) {
        EndWatch();
        Hide();
        Invoke(outcome.onAdFailToDisplay, std::string(adUnitId));
    }
}

void BaseAdAdapter::OnPlayerReturned() {
    hasJustReturned = true;
    if (hold && framesLeft == 0) {
        framesLeft = kSilenceFrames;
    }
}

/// Counts frames, because the game's clock stands still during an ad.
void BaseAdAdapter::OnFrame() {
    hasJustReturned = false;
    if (framesLeft == 0 || Game::Current().IsPaused() || --framesLeft > 0) {
        return;
    }

    log(" the kit does not answer");
    if (hold) {
        OnClosed();
    } else {
        AbandonShow();
    }
}

void BaseAdAdapter::EndWatch() {
    hold.reset();
    framesLeft = 0;
}

void BaseAdAdapter::AbandonShow() {
    // An ad that failed to open must not be offered again or appear later.
    if (ad) {
        Guarded(log.name, [this] { DestroyInternal(); });
    }
    OnFailedToDisplay();
}

void BaseAdAdapter::LogCorner(std::string_view action, const AdPlace& place) const {
    if (const AdCorner* corner = std::get_if<AdCorner>(&place)) {
        log(" {} {} pos x={} y={} ", action, format == AdFormat::MREC ? "MRec" : "Banner", corner->x,
            corner->y);
    }
}

void BaseAdAdapter::LogTroasFirebaseAdRevenueEvent(double revenue) {
    constexpr auto kSumKey = "TroasCache";
    constexpr double kCent = 0.01;

    float sum = static_cast<float>(PlayerPreferences().GetFloat(kSumKey) + revenue);
    if (sum >= kCent) {
        KQTracker::LogEvent("Daily_Ads_Revenue", {{"revenue", double{sum}}, {"currency", "USD"}});
        sum = 0;
    }
    PlayerPreferences().SetFloat(kSumKey, sum);
}

} // namespace plum
