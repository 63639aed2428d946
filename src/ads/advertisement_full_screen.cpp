// The full-screen ads of `AdvertisementManager`, from the request to its result.

#include "ads/ad_button.h"
#include "ads/ad_remote_config.h"
#include "ads/ads_loading.h"
#include "ads/advertisement_manager.h"
#include "ads/managers/ad_manager.h"
#include "ads/tracking/mmp_tracker.h"
#include "ads/tracking/tracker.h"
#include "core/records/player_data.h"
#include "core/scenes/scene_loader.h"
#include "core/text/localization.h"

#include <cmath>

namespace plum {

namespace {

/// Returning to the game within this time after its start shows no ad.
constexpr int kSecondsBeforeResumeAds = 15;
/// An ad may report its end before the game resumes. That return must not bring up the next one.
constexpr double kSecondsBetweenAdAndResumeAd = 2;
/// An SDK may report the reward some time after the close.
constexpr float kRewardPatienceSeconds = 1;

void CountRewardedAd() {
    const int count = ++PlayerData::Current().tempData.rewardedVideoCount;
    if (count == 7 || count == 10 || count == 15) {
        const std::string event = fmt::format("feature_selected_{}_ads", count);
        Logger::Error(event);
        KQTracker::LogEvent(event, "status", "true");
    }
}

void TellThatNoAdCame() {
    PerGame<AdMessages>().wanted.Raise(Localize("load_ads_fail"));
}

/// An error in one of the caller's actions must not keep the next from running.
void Run(const AdvertisementManager::Callback& action) {
    Guarded("ad action", [&] { Invoke(action); });
}

} // namespace

/// One request for a full-screen ad. Whatever events the SDK sends, the close action runs once, followed by
/// either success or failure. The one exception: a late reward may still follow a failure.
class AdvertisementManager::Request : public std::enable_shared_from_this<Request> {
public:
    struct Actions {
        Callback onClose;
        Callback onSuccess;
        Callback onFail;
    };

    Request(AdvertisementManager* facade, std::string placement, Actions callerActions)
        : ads(facade), adWhere(std::move(placement)), actions(std::move(callerActions)) {}

    /// Shows the manager's ad if the rules allow it, and fails otherwise.
    void Present(BaseAdManager& manager, const std::string& crashLine) {
        format = manager.format;
        ++ads->openRequests;
        if (!ads->MayShow(format)) {
            // Networks that have given up begin again, so the player's next try may find an ad.
            if (manager.IsInitialized() && !manager.IsShowing()) {
                manager.LoadAd();
            }
            Fail();
            return;
        }

        if (ads->adsLoading) {
            ads->adsLoading->Show(ads->autoDismissAdLoading);
        }
        KQTracker::CrashlyticsLog(crashLine);

        const std::shared_ptr<Request> self = shared_from_this();
        try {
            manager.Show({
                .onSuccess = [self](const std::string&) { self->Succeed(); },
                .onFailure = [self](AdError error) { self->OnFailure(error); },
                .onAdClose = [self](const std::string& adUnitId) { self->OnClosed(adUnitId); },
            });
        } catch (const std::exception& error) {
            LogException(crashLine, error);
            Fail();
        }
    }

private:
    void OnFailure(AdError error) {
        // The player has seen nothing, and to the caller this looks like an ad that was closed early.
        if (format == AdFormat::REWARDED && error == AdError::FailToDisplay) {
            TellThatNoAdCame();
        }
        Fail();
    }

    void OnClosed(const std::string& adUnitId) {
        // Without a unit id no ad was shown, and the failure follows.
        if (adUnitId.empty()) {
            return;
        }

        ads->lastShowFullAdTime = DateTimeUtility::GetNow();
        AdButtonUtility::SaveShowAdTime();

        if (format == AdFormat::REWARDED || format == AdFormat::REWARDED_INTERSTITIAL) {
            ads->StartRoutine(FailUnlessRewarded(shared_from_this()));
        } else if (!ended) {
            Succeed();
        }
    }

    static Routine FailUnlessRewarded(std::shared_ptr<Request> request) {
        co_await RealSeconds(kRewardPatienceSeconds);
        request->Fail();
    }

    void Succeed() {
        if (std::exchange(succeeded, true)) {
            return;
        }

        if (format == AdFormat::REWARDED) {
            CountRewardedAd();
        }
        AdButtonUtility::SaveShowAdTime();
        End();
        Run(actions.onSuccess);
        Track();
    }

    void Fail() {
        if (!ended) {
            End();
            Run(actions.onFail);
        }
    }

    void End() {
        if (std::exchange(ended, true)) {
            return;
        }

        // Another request may be using the overlay by now.
        if (--ads->openRequests == 0 && ads->adsLoading) {
            ads->adsLoading->Hide();
        }
        Run(actions.onClose);
    }

    void Track() const {
        switch (format) {
        case AdFormat::OPENAD: Tracker::TrackAdAppOpen(adWhere); break;
        case AdFormat::REWARDED:
            Tracker::TrackAdReward(adWhere);
            Tracker::LogEvent("ads_reward_complete");
            break;
        default: Tracker::TrackAdInterstitial(adWhere); break;
        }
    }

    Ref<AdvertisementManager> ads;
    std::string adWhere;
    Actions actions;
    AdFormat format = AdFormat::INTERSTITIAL;
    bool ended = false;
    bool succeeded = false;
};

void AdvertisementManager::ShowAppOpenAd(const std::string& adWhere, Callback onAdCloseEvent,
                                         Callback onAdFailEvent) {
    // This format's close action means that the ad was seen.
    const Request::Actions actions{.onSuccess = std::move(onAdCloseEvent),
                                   .onFail = std::move(onAdFailEvent)};
    std::make_shared<Request>(this, adWhere, actions)->Present(*appOpen, "Show App Open Ad");
}

void AdvertisementManager::ShowInterstitialAd(const std::string& adWhere, Callback onAdCloseEvent,
                                              Callback onAdSuccessEvent, Callback onAdFailEvent) {
    MMPTracker::LogEvent("inters_show");

    const Request::Actions actions{std::move(onAdCloseEvent), std::move(onAdSuccessEvent),
                                   std::move(onAdFailEvent)};
    std::make_shared<Request>(this, adWhere, actions)->Present(*interstitial, "Show Interstitial Ad");
}

void AdvertisementManager::ShowRewardedAd(const std::string& adWhere, Callback onAdSuccessEvent,
                                          Callback onAdFailEvent) {
    if (MayShow(AdFormat::REWARDED)) {
        Logger::Error("Show Rewarded Ad");
        MMPTracker::LogEvent("rewarded_show");
    } else if (!onAdFailEvent) {
        TellThatNoAdCame();
    }

    const Request::Actions actions{.onSuccess = std::move(onAdSuccessEvent),
                                   .onFail = std::move(onAdFailEvent)};
    std::make_shared<Request>(this, adWhere, actions)->Present(*rewarded, "Show Rewarded Ad");
}

void AdvertisementManager::ShowRewardedInterstitialAd(const std::string& adWhere, Callback onAdCloseEvent,
                                                      Callback onAdSuccessEvent, Callback onAdFailEvent) {
    if (!MayShow(AdFormat::REWARDED_INTERSTITIAL)) {
        ShowInterstitialAd(adWhere, onAdCloseEvent, onAdSuccessEvent, onAdFailEvent);
        return;
    }

    const Request::Actions actions{std::move(onAdCloseEvent), std::move(onAdSuccessEvent),
                                   std::move(onAdFailEvent)};
    std::make_shared<Request>(this, adWhere, actions)
        ->Present(*rewardedInterstitial, "Show Rewarded Interstitial Ad");
}

void AdvertisementManager::OnPause(bool paused) {
    if (paused || !IsInstance()) {
        return;
    }

    KQTracker::CrashlyticsLog("App back from background");
    const AdvertisementRemoteConfigHandler& settings = AdSettings();
    const bool allowed = appOpen->IsInitialized() && settings.appShowAds && settings.appOpenAd && !IsAdFree();
    const DateTime now = DateTimeUtility::GetNow();
    const bool underWay = !LoadSceneUtility::CurrentSceneName().empty() &&
                          (now - startTime).WholeSeconds() >= kSecondsBeforeResumeAds;
    const bool afterAnAd = std::abs((now - lastShowFullAdTime).TotalSeconds()) < kSecondsBetweenAdAndResumeAd;

    if (!std::exchange(returnExpected, false) && allowed && underWay && !afterAnAd && openRequests == 0) {
        KQTracker::CrashlyticsLog("Trying Show App Open Ad");
        ShowAppOpenAd("BackToGame", [] { Tracker::LogEvent("BackToGame"); });
    }
}

} // namespace plum
