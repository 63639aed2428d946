// The first network: its SDK hands out an object for each ad, with events of its own.

#include "ads/ad_remote_config.h"
#include "ads/adapters/network_adapters.h"
#include "ads/tracking/mmp_tracker.h"

namespace plum {

namespace {

constexpr int kAppOpenLifeSeconds = 4 * kSecondsPerHour;

class BaseAdmobAdAdapter : public BaseAdAdapter {
public:
    /// `typeText` names the format in revenue reports.
    BaseAdmobAdAdapter(std::string name, AdFormat adFormat, std::string typeText)
        : BaseAdAdapter(std::move(name), adFormat), adType(std::move(typeText)) {}

protected:
    void ListenTo(KitAd& kitAd) {
        kitAd.opened.Add(this, [this, source = &kitAd] {
            log(" Displayed Admob ad");
            if (source == ad.get()) {
                OnOpened();
            }
        });
        kitAd.impressionRecorded.Add(this, [this] {
            log(" Recorded Admob ad impression");
            Invoke(callbacks.onAdShowed, adUnitId);
        });
        kitAd.clicked.Add(this, [this] {
            log(" Admob ad clicked");
            Invoke(callbacks.onAdClicked, adUnitId);
        });
        kitAd.paid.Add(this, &BaseAdmobAdAdapter::HandlePaidEvent);
    }

    void LogLoaded(const KitAd& kitAd) const { log(" ad loaded with response : {}", kitAd.ResponseInfo()); }

    void LogLoadFailed(const std::string& adId, const std::string& reason) const {
        log(" failed to load ad id {}. (reason: {})", adId, reason);
    }

private:
    void HandlePaidEvent(const std::optional<AdValue>& value) {
        if (value) {
            MMPTracker::LogAdmobRevenue(*value, adUnitId, adType);
            const Json response = Json::Map{{"micros", value->micros}, {"currency", value->currencyCode}};
            log(" ad revenue paid, id = {} with response {}", adUnitId, response.Dump());
        }
    }

    std::string adType;
};

class AdmobFullScreenAdapter : public BaseAdmobAdAdapter {
public:
    using BaseAdmobAdAdapter::BaseAdmobAdAdapter;

    bool Available() const override { return !adUnitId.empty() && ad && Ad().CanShow() && !IsStale(); }

private:
    FullScreenAd& Ad() const { return static_cast<FullScreenAd&>(*ad); }

    bool IsStale() const {
        const int64_t age = (DateTimeUtility::GetUtcNow() - loadTime).WholeSeconds();
        return format == AdFormat::OPENAD && age >= kAppOpenLifeSeconds;
    }

    void LoadAdInternal(const std::string& adId) override {
        const auto onAnswer = [this, adId, request = completionSource](std::shared_ptr<FullScreenAd> loaded,
                                                                       const std::string& error) {
            if (request.IsGiven()) {
                return;
            }
            if (!loaded || !error.empty()) {
                LogLoadFailed(adId, error);
                request.Give({});
                return;
            }

            LogLoaded(*loaded);
            ListenToEnding(*loaded);
            ListenTo(*loaded);
            request.Give(AdResponse{adId, std::move(loaded)});
        };
        Service<AdObjectKit>().Load(format, adId, WhileAlive(this, onAnswer));
    }

    /// A late event from an earlier ad must not count for the one that is showing now.
    void ListenToEnding(FullScreenAd& kitAd) {
        kitAd.closed.Add(this, [this, source = &kitAd] {
            log(" Closed Admob ad");
            if (source == ad.get()) {
                OnClosed();
            }
        });
        kitAd.failedToShow.Add(this, [this, source = &kitAd](const std::string& reason) {
            log(" Failed to present the Admob ad (reason: {})", reason);
            if (source == ad.get()) {
                OnFailedToDisplay();
            }
        });
    }

    void ShowInternal() override {
        const auto onReward = [this, rewardToUser = outcome.rewardToUser](const std::string& reward) {
            Invoke(rewardToUser, adUnitId);
            log(" Recorded rewarded received, reward = {}", reward);
        };
        Ad().Show(WhileAlive(this, onReward));
    }

    void DestroyInternal() override {
        Ad().Destroy();
        ad.reset();
    }
};

/// The banner counts as available from the moment its view exists, the rectangle once it has loaded.
class AdmobViewAdapter : public BaseAdmobAdAdapter {
public:
    using BaseAdmobAdAdapter::BaseAdmobAdAdapter;

private:
    const char* Kind() const { return format == AdFormat::MREC ? "MRec" : "banner"; }

    const char* GetCollapsibleValue() const {
        const AdPlace place = extraParameters.Place().value_or(AdPosition::Top);
        for (const AdPosition low : {AdPosition::Bottom, AdPosition::BottomLeft, AdPosition::BottomRight}) {
            if (place == AdPlace(low)) {
                return "bottom";
            }
        }
        return "top";
    }

    void LoadAdInternal(const std::string& adId) override {
        const std::optional<AdPlace> place = extraParameters.Place();
        if (!place) {
            throw std::runtime_error("the view has no place");
        }

        view = Service<AdObjectKit>().CreateView(format, adId, *place);
        if (format == AdFormat::BANNER) {
            LogCorner("Create", *place);
            ad = view;
        }
        ListenToView(adId);

        AdView::Extras extras;
        if (AdSettings().collapsibleBannerAd) {
            extras["collapsible"] = GetCollapsibleValue();
        }
        view->Load(extras);
    }

    void ListenToView(const std::string& adId) {
        ListenTo(*view);

        view->loadFailed.Add(this, [this, adId](const std::string& reason) {
            LogLoadFailed(adId, reason);
            completionSource.Give({});
        });
        view->loaded.Add(this, [this, adId] {
            LogLoaded(*view);
            adUnitId = adId;
            completionSource.Give(AdResponse{adId, view});
        });
    }

    void OnRequestFailed() override {
        // It may have been told to show while it was loading.
        isShowingAd = false;
        ReleaseView();
    }

    void ShowInternal() override {
        if (const std::optional<AdPlace> place = extraParameters.Place()) {
            LogCorner("Show", *place);
            view->SetPlace(*place);
        }
        view->Show();
    }

    void HideInternal() override {
        log(" Hide Admob {} view.", Kind());
        view->Hide();
    }

    void DestroyInternal() override {
        log(" Destroying Admob {} view.", Kind());
        ReleaseView();
        completionSource.Give({});
    }

    void ReleaseView() {
        if (view) {
            view->loaded.Clear();
            view->loadFailed.Clear();
            view->Destroy();
        }
        view.reset();
        ad.reset();
    }

    std::shared_ptr<AdView> view;
};

} // namespace

std::unique_ptr<BaseAdAdapter> MakeAdmobAdapter(AdFormat format) {
    const auto fullScreen = [format](const char* name, const char* adType) {
        return std::make_unique<AdmobFullScreenAdapter>(name, format, adType);
    };

    switch (format) {
    case AdFormat::OPENAD: return fullScreen("AdmobAppOpenAdAdapter", "APP_OPEN_AD");
    case AdFormat::INTERSTITIAL: return fullScreen("AdmobInterstitialAdAdapter", "INTERSTITIAL");
    case AdFormat::REWARDED: return fullScreen("AdmobRewardedAdAdapter", "REWARDED_VIDEO");
    case AdFormat::REWARDED_INTERSTITIAL:
        return fullScreen("AdmobRewardedInterstitialAdAdapter", "REWARDED_INTERSTITIAL");
    case AdFormat::BANNER:
        return std::make_unique<AdmobViewAdapter>("AdmobBannerAdAdapter", format, "BANNER");
    case AdFormat::MREC: return std::make_unique<AdmobViewAdapter>("AdmobMrecAdAdapter", format, "BANNER");
    default: return nullptr;
    }
}

} // namespace plum
