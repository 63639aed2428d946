#include "services/local/ads/local_ad_kits.h"

#include "engine/base/per_game.h"
#include "engine/data/preferences.h"
#include "services/local/ads/ad_surface.h"
#include "services/local/ads/local_ad_network.h"

#include <set>

namespace plum {

namespace {

/// What every stand-in impression earns.
constexpr int64_t kRevenueMicros = 2500;
constexpr float kBannerRefreshSeconds = 30;

void RecordImpression(const KitAd& ad) {
    ad.impressionRecorded.Raise();
    ad.paid.Raise(AdValue{kRevenueMicros, "USD", "Estimated"});
}

class LocalFullScreenAd : public FullScreenAd, public std::enable_shared_from_this<LocalFullScreenAd> {
public:
    LocalFullScreenAd(LocalAdNetwork* source, AdFormat adFormat, std::string id)
        : network(source), format(adFormat), adUnitId(std::move(id)) {}

    std::string ResponseInfo() const override { return "stand-in " + adUnitId; }

    bool CanShow() const override { return !used && network->KeepsAdsReady(); }

    void Destroy() override { used = true; }

    void Show(Callback<std::string> onReward) override {
        used = true;

        const auto self = shared_from_this();
        const LocalAdNetwork::Showing showing{
            .opened =
                [self] {
                    self->opened.Raise();
                    RecordImpression(*self);
                },
            .stillOpen = [self] { self->opened.Raise(); },
            .failed = [self](const std::string& reason) { self->failedToShow.Raise(reason); },
            .clicked = [self] { self->clicked.Raise(); },
            .ended =
                [self, onReward](bool rewardEarned) {
                    if (rewardEarned) {
                        onReward("1 reward");
                    }
                    self->closed.Raise();
                },
        };
        network->ShowFullScreen(format, adUnitId, showing);
    }

private:
    Ref<LocalAdNetwork> network;
    AdFormat format;
    std::string adUnitId;
    bool used = false;
};

class LocalAdView : public AdView {
public:
    LocalAdView(LocalAdNetwork* source, AdFormat format, std::string id, AdPlace place)
        : network(source), adUnitId(std::move(id)) {
        slot.emplace(format, place);
        slot->seen.Add(this, [this] { RecordImpression(*this); });
        slot->Panel().clicked.Add(this, [this] { clicked.Raise(); });
    }

    std::string ResponseInfo() const override { return "stand-in " + adUnitId; }

    void Load(const Extras& extras) override {
        for (const auto& [key, value] : extras) {
            network->Note("extra", key + "=" + value);
        }
        network->Request(adUnitId, WhileAlive(&*slot, [this](const std::string& error) { OnAnswer(error); }));
    }

    void SetPlace(AdPlace place) override { slot.value().Panel().SetPlace(place); }

    void Show() override { slot.value().SetWanted(true); }

    void Hide() override { slot.value().SetWanted(false); }

    void Destroy() override { slot.reset(); }

private:
    void OnAnswer(const std::string& error) {
        if (error.empty()) {
            loaded.Raise();
            slot.value().SetLoaded();
        } else {
            loadFailed.Raise(error);
        }
    }

    Ref<LocalAdNetwork> network;
    std::string adUnitId;
    std::optional<LocalAdSlot> slot;
};

class LocalAdObjectKit : public AdObjectKit {
public:
    void Initialize(Callback<> done) override { network.Start(std::move(done)); }

    /// Its ads are silent.
    void SetVolume(float /*volume*/) override {}

    void Load(AdFormat format, const std::string& adUnitId, LoadResult done) override {
        network.Request(adUnitId, [this, format, adUnitId, done](const std::string& error) {
            done(error.empty() ? std::make_shared<LocalFullScreenAd>(&network, format, adUnitId) : nullptr,
                 error);
        });
    }

    std::shared_ptr<AdView> CreateView(AdFormat format, const std::string& adUnitId, AdPlace place) override {
        return std::make_shared<LocalAdView>(&network, format, adUnitId, place);
    }

private:
    LocalAdNetwork network{"admob"};
};

class LocalAdChannelKit : public AdChannelKit {
public:
    void Initialize(Callback<> done) override { network.Start(std::move(done)); }

    /// It asks for no consent.
    bool IsConsentFormOpen() const override { return false; }

    bool IsInitialized() const override { return network.IsStarted(); }

    AdChannel& Channel(AdFormat format) override { return channels[format]; }

    void Load(AdFormat format, const std::string& id) override {
        formats[id] = format;
        network.Request(id, [this, id](const std::string& error) {
            if (error.empty()) {
                ready.insert(id);
            }
            ReportLoad(id, error);
        });
    }

    bool IsReady(const std::string& id) const override {
        return ready.contains(id) && network.KeepsAdsReady();
    }

    void ShowFullScreen(const std::string& id) override {
        ready.erase(id);

        const AdChannel* channel = &ChannelOf(id);
        const LocalAdNetwork::Showing showing{
            .opened =
                [this, channel, id] {
                    Tell(channel->displayed, id);
                    Tell(channel->revenuePaid, id);
                },
            .stillOpen = [this, channel, id] { Tell(channel->displayed, id); },
            .failed = [channel, id](const std::string& reason) { channel->displayFailed.Raise(id, reason); },
            .clicked = [this, channel, id] { Tell(channel->clicked, id); },
            .ended =
                [this, channel, id](bool rewardEarned) {
                    if (rewardEarned) {
                        Tell(channel->rewardReceived, id);
                    }
                    Tell(channel->hidden, id);
                },
        };
        network.ShowFullScreen(formats.at(id), id, showing);
    }

    void CreateView(AdFormat format, const std::string& id, AdPlace place) override {
        formats[id] = format;
        views.erase(id);

        LocalAdSlot& slot = views.try_emplace(id, format, place).first->second;
        slot.seen.Add(&slot, [this, id] { Tell(ChannelOf(id).revenuePaid, id); });
        slot.Panel().clicked.Add(&slot, [this, id] { Tell(ChannelOf(id).clicked, id); });

        const auto onAnswer = [this, id](const std::string& error) {
            if (error.empty()) {
                views.at(id).SetLoaded();
            }
            ReportLoad(id, error);
        };
        network.Request(id, WhileAlive(&slot, onAnswer));
    }

    void PlaceView(const std::string& id, AdPlace place) override { views.at(id).Panel().SetPlace(place); }

    void ShowView(const std::string& id) override { views.at(id).SetWanted(true); }

    void HideView(const std::string& id) override { views.at(id).SetWanted(false); }

    void DestroyView(const std::string& id) override { views.erase(id); }

    // Its banners fill the width in any case, and have no background.
    void SetBannerParameter(const std::string&, const std::string&, const std::string&) override {}

    void SetBannerBackground(const std::string&, Color) override {}

    void StartBannerRefresh(const std::string& id) override {
        const auto refresh = [this, id] {
            if (AdPanel& panel = views.at(id).Panel(); panel.IsActiveAndEnabled()) {
                panel.NextPicture();
                ReportLoad(id, "");
            }
            StartBannerRefresh(id);
        };
        network.AnswerLater(WhileAlive(&views.at(id), refresh), kBannerRefreshSeconds);
    }

private:
    AdChannel& ChannelOf(const std::string& id) { return channels[formats.at(id)]; }

    void ReportLoad(const std::string& id, const std::string& error) {
        if (error.empty()) {
            Tell(ChannelOf(id).loaded, id);
        } else {
            ChannelOf(id).loadFailed.Raise(id, error);
        }
    }

    void Tell(const AdChannel::InfoEvent& event, const std::string& id) const {
        const AdInfo info{
            .adUnit = id,
            .adFormat = EnumName(formats.at(id)),
            .networkName = "stand-in",
            .revenuePrecision = "estimated",
            .revenue = kRevenueMicros / 1e6,
        };
        event.Raise(id, info);
    }

    LocalAdNetwork network{"max"};
    std::map<AdFormat, AdChannel> channels;
    // By unit id
    std::map<std::string, AdFormat> formats;
    std::set<std::string> ready;
    std::map<std::string, LocalAdSlot> views;
};

/// Asks until the player has agreed. Its options are `formRequired` and `formFails`.
class LocalConsentKit : public ConsentKit, StandIn {
public:
    LocalConsentKit() : StandIn("consent") {}

    bool CanRequestAds() const override { return PlayerPreferences().GetInt(kAgreedKey) == 1; }

    void RequestUpdate(bool /*underAgeOfConsent*/, Done done) override {
        AnswerLater([this, done] {
            if (!Succeeds()) {
                done("the consent service cannot be reached");
                return;
            }
            if (!Option("formRequired").AsBool()) {
                PlayerPreferences().SetInt(kAgreedKey, 1);
            }
            done(std::nullopt);
        });
    }

    void ShowFormIfRequired(Done dismissed) override {
        if (Option("formFails").AsBool()) {
            AnswerLater([dismissed] { dismissed("the form could not be loaded"); });
            return;
        }

        AdSurface::Instance().AskForConsent([this, dismissed](bool agreed) {
            Note("answer", agreed);
            PlayerPreferences().SetInt(kAgreedKey, agreed ? 1 : 0);
            AnswerLater([dismissed] { dismissed(std::nullopt); });
        });
    }

    bool IsFormOpen() const override { return AdSurface::IsConsentFormOpen(); }

private:
    static constexpr auto kAgreedKey = "consent_agreed";
};

} // namespace

void ProvideLocalAdKits() {
    Provide<AdObjectKit>(std::make_shared<LocalAdObjectKit>());
    Provide<AdChannelKit>(std::make_shared<LocalAdChannelKit>());
    Provide<ConsentKit>(std::make_shared<LocalConsentKit>());
}

} // namespace plum
