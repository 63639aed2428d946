// The second network: its SDK keeps the ads itself, and has one event channel for each format.

#include "ads/adapters/network_adapters.h"
#include "ads/tracking/mmp_tracker.h"
#include "engine/base/per_game.h"

namespace plum {

namespace {

using MaybeInfo = std::optional<AdInfo>;

AdChannelKit& Kit() {
    return Service<AdChannelKit>();
}

class BaseMaxAdAdapter : public BaseAdAdapter {
public:
    using BaseAdAdapter::BaseAdAdapter;

protected:
    void InitInternal() override {
        AdChannel& channel = Kit().Channel(format);

        channel.loaded.Add(this, [this](const std::string& id, const MaybeInfo& info) {
            LogAnswer("ad loaded", id, info);
            completionSource.Give(AdResponse{id, std::make_shared<Object>()});
        });
        channel.loadFailed.Add(this, [this](const std::string& id, const std::string& error) {
            log(" ad failed to load, id = {} with response {}", id, error);
            completionSource.Give({});
        });
        channel.clicked.Add(this, [this](const std::string& id, const MaybeInfo& info) {
            LogAnswer("Recorded ad clicked", id, info);
            Invoke(callbacks.onAdClicked, adUnitId);
        });
        channel.revenuePaid.Add(this, [this](const std::string& id, const MaybeInfo& info) {
            if (info) {
                LogAnswer("ad revenue paid", id, info);
                MMPTracker::LogMaxRevenue(*info);
            }
        });
    }

    static std::string TextOf(const MaybeInfo& info) {
        return info ? info->networkName + " " + info->creativeIdentifier : "";
    }

    void LogAnswer(std::string_view what, const std::string& id, const MaybeInfo& info) const {
        log(" {}, id = {} with response {}", what, id, TextOf(info));
    }
};

class MaxFullScreenAdapter : public BaseMaxAdAdapter {
public:
    using BaseMaxAdAdapter::BaseMaxAdAdapter;

    bool Available() const override {
        return !adUnitId.empty() && Kit().IsInitialized() && Kit().IsReady(adUnitId);
    }

private:
    void InitInternal() override {
        BaseMaxAdAdapter::InitInternal();
        AdChannel& channel = Kit().Channel(format);

        channel.displayed.Add(this, [this](const std::string& id, const MaybeInfo& info) {
            LogAnswer("ad displayed", id, info);
            OnOpened();
        });
        channel.hidden.Add(this, [this](const std::string& id, const MaybeInfo& info) {
            LogAnswer("ad close", id, info);
            OnClosed();
        });
        channel.displayFailed.Add(this, [this](const std::string& id, const std::string& error) {
            log(" failed to present the ad id = {} (reason: {})", id, error);
            OnFailedToDisplay();
        });
        channel.rewardReceived.Add(this, [this](const std::string& id, const MaybeInfo& info) {
            Invoke(outcome.rewardToUser, id);
            log(" Recorded rewarded received, placement = {} with response {}", id, TextOf(info));
        });
    }

    void LoadAdInternal(const std::string& adId) override { Kit().Load(format, adId); }

    void ShowInternal() override { Kit().ShowFullScreen(adUnitId); }
};

class MaxViewAdapter : public BaseMaxAdAdapter {
public:
    using BaseMaxAdAdapter::BaseMaxAdAdapter;

    bool Available() const override { return !adUnitId.empty() && Kit().IsInitialized() && ad; }

private:
    const char* Kind() const { return format == AdFormat::MREC ? "MRec" : "banner"; }

    void InitInternal() override {
        BaseMaxAdAdapter::InitInternal();
        AdChannel& channel = Kit().Channel(format);

        if (format == AdFormat::BANNER) {
            // Every refresh counts as a showing.
            channel.loaded.Add(
                this, [this](const std::string& id, const MaybeInfo&) { Invoke(callbacks.onAdShowed, id); });
        }
        channel.expanded.Add(
            this, [this](const std::string&, const MaybeInfo&) { log(" MAX banner ad Expanded"); });
        channel.collapsed.Add(
            this, [this](const std::string&, const MaybeInfo&) { log(" MAX banner ad Collapsed"); });
    }

    void LoadAdInternal(const std::string& adId) override {
        const std::optional<AdPlace> place = extraParameters.Place();
        if (!place) {
            throw std::runtime_error("the view has no place");
        }

        LogCorner("Create", *place);
        Kit().CreateView(format, adId, *place);

        if (format == AdFormat::BANNER) {
            Kit().SetBannerParameter(adId, "adaptive_banner", "true");
            Kit().SetBannerBackground(adId, Color{0, 0, 0, 0});
            Kit().StartBannerRefresh(adId);
        }
    }

    void ShowInternal() override {
        if (const std::optional<AdPlace> place = extraParameters.Place()) {
            LogCorner("Show", *place);
            Kit().PlaceView(adUnitId, *place);
        }
        Kit().ShowView(adUnitId);
    }

    void HideInternal() override {
        log(" Hide MAX {} ad", Kind());
        Kit().HideView(adUnitId);
    }

    void DestroyInternal() override {
        log(" Destroy MAX {} ad", Kind());
        Kit().DestroyView(adUnitId);
        ad.reset();
    }
};

} // namespace

std::unique_ptr<BaseAdAdapter> MakeMaxAdapter(AdFormat format) {
    switch (format) {
    case AdFormat::OPENAD: return std::make_unique<MaxFullScreenAdapter>("MaxOpenAdAdapter", format);
    case AdFormat::INTERSTITIAL:
        return std::make_unique<MaxFullScreenAdapter>("MaxInterstitialAdAdapter", format);
    case AdFormat::REWARDED: return std::make_unique<MaxFullScreenAdapter>("MaxRewardedAdAdapter", format);
    case AdFormat::BANNER: return std::make_unique<MaxViewAdapter>("MaxBannerAdAdapter", format);
    case AdFormat::MREC: return std::make_unique<MaxViewAdapter>("MaxMrecAdAdapter", format);
    default: return nullptr;
    }
}

} // namespace plum
