#include "harness/rough_services.h"

#include "engine/game.h"
#include "engine/input/input.h"
#include "services/ad_kits.h"
#include "services/analytics_services.h"
#include "services/app_review.h"
#include "services/app_store.h"
#include "services/notification_service.h"
#include "services/player_accounts.h"
#include "services/remote_config_service.h"

#include <cmath>
#include <map>
#include <set>
#include <stdexcept>
#include <thread>

namespace plum {

namespace {

/// The thread on which all rough services answer. The game waits for each job, so that a seed repeats a run.
class KitThread : public Object {
public:
    KitThread() { Game::Current().frameBegan.Add(this, &KitThread::OnFrame); }

    void After(float seconds, std::function<void()> job) {
        jobs.emplace(frame + std::lround(seconds * kTicksPerSecond), std::move(job));
    }

    static void Run(const std::function<void()>& job) { std::thread(job).join(); }

    /// Passes an answer on late, often twice, and now and then never.
    template <class... Args>
    Callback<Args...> Rough(Callback<Args...> answer) {
        return [this, answer](Args... args) {
            const auto give = [answer, args...] { answer(args...); };
            if (chance.Chance(0.97f)) {
                After(chance.Range(0.0f, 4.0f), give);
            }
            if (chance.Chance(0.3f)) {
                After(chance.Range(0.0f, 9.0f), give);
            }
        };
    }

    Random chance;

private:
    void OnFrame() {
        ++frame;
        while (!jobs.empty() && jobs.begin()->first <= frame) {
            Run(jobs.extract(jobs.begin()).mapped());
        }
    }

    int64_t frame = 0;
    std::multimap<int64_t, std::function<void()>> jobs;
};

KitThread& Kits() {
    return PerGame<KitThread>();
}

/// What a kit reports about one full-screen ad.
struct AdReports {
    std::function<void()> opened;
    std::function<void()> rewarded;
    std::function<void()> closed;
    std::function<void()> failed;
};

/// Shows one ad at a time.
class Phone {
public:
    /// A reward may come long after the close if the kit can tell which ad has earned it.
    void Show(bool withReward, bool knowsItsAd, const AdReports& ad) {
        Random& chance = Kits().chance;
        if (isShowing || chance.Chance(0.05f)) {
            Kits().After(0.2f, ad.failed);
            return;
        }
        if (chance.Chance(0.05f)) {
            return;
        }

        isShowing = true;
        ++seen.shown;
        // Now and then it opens after the game has given it up.
        const float opening = chance.Chance(0.05f) ? 9 : chance.Range(0.0f, 3.0f);
        const float length = chance.Range(1.0f, 60.0f);
        const bool earned = withReward && chance.Chance(0.8f);
        seen.rewardsEarned += earned;

        Kits().After(opening, ad.opened);
        if (chance.Chance(0.7f)) {
            OnGameThread(opening, [length] {
                Game::Current().SetPaused(true);
                GameClock().MoveWallClock(length);
            });
            OnGameThread(opening + 1, [] { Game::Current().SetPaused(false); });
            End(opening + chance.Range(0.1f, 3.0f), earned, knowsItsAd, ad);
        } else {
            OnGameThread(opening + length + 3, TapTheGame);
            End(opening + length, earned, knowsItsAd, ad);
        }
    }

    AdsSeen seen;

private:
    void End(float when, bool earned, bool knowsItsAd, const AdReports& ad) {
        Random& chance = Kits().chance;
        const bool losesItsClose = chance.Chance(0.15f);
        const float rewardDelay = chance.Chance(0.6f) ? 0 : chance.Range(0.0f, knowsItsAd ? 9.0f : 0.9f);

        for (const float repeat : {0, 1}) {
            if (earned) {
                Kits().After(when + rewardDelay + repeat, ad.rewarded);
            }
            if (!losesItsClose) {
                Kits().After(when + repeat, ad.closed);
            }
            if (chance.Chance(0.7f)) {
                break;
            }
        }
        OnGameThread(when, [this] { isShowing = false; });
    }

    /// As a player does who sees the game again, and finds that it stands still.
    static void TapTheGame() {
        if (Game::Current().IsHeld()) {
            GameInput().QueuePointerDown(Game::Current().ScreenSize() / 2.0f);
            GameInput().QueuePointerUp(Game::Current().ScreenSize() / 2.0f);
        }
    }

    static void OnGameThread(float seconds, std::function<void()> task) {
        Kits().After(seconds, [task = std::move(task)] { ServiceInbox::Post(task); });
    }

    bool isShowing = false;
};

class RoughAd : public FullScreenAd, public std::enable_shared_from_this<RoughAd> {
public:
    explicit RoughAd(AdFormat adFormat) : format(adFormat) {}

    std::string ResponseInfo() const override { return "rough"; }

    bool CanShow() const override { return !used; }

    void Destroy() override { used = true; }

    void Show(Callback<std::string> onReward) override {
        if (std::exchange(used, true)) {
            throw std::logic_error("the ad has been shown before");
        }

        const auto self = shared_from_this();
        const bool withReward = format == AdFormat::REWARDED || format == AdFormat::REWARDED_INTERSTITIAL;
        PerGame<Phone>().Show(withReward, true,
                              {.opened = [self] { self->opened.Raise(); },
                               .rewarded = [onReward] { onReward("1 reward"); },
                               .closed = [self] { self->closed.Raise(); },
                               .failed = [self] { self->failedToShow.Raise("no luck"); }});
    }

private:
    AdFormat format;
    bool used = false;
};

/// The first network. Its banners and rectangles are the stand-in's, so that they lie on the screen.
class RoughObjectKit : public AdObjectKit {
public:
    explicit RoughObjectKit(AdObjectKit& standIn) : views(standIn) {}

    void Initialize(Callback<> done) override { views.Initialize(Kits().Rough(done)); }

    void SetVolume(float) override {}

    void Load(AdFormat format, const std::string&, LoadResult done) override {
        const bool fills = Kits().chance.Chance(0.8f);
        const auto answer = [=] {
            done(fills ? std::make_shared<RoughAd>(format) : nullptr, fills ? "" : "no fill");
        };
        Kits().After(Kits().chance.Range(0.0f, 5.0f), answer);
    }

    std::shared_ptr<AdView> CreateView(AdFormat format, const std::string& id, AdPlace place) override {
        return views.CreateView(format, id, place);
    }

private:
    AdObjectKit& views;
};

/// The second network. Its events do not say to which ad of a unit they belong.
class RoughChannelKit : public AdChannelKit {
public:
    explicit RoughChannelKit(AdChannelKit& standIn) : views(standIn) {}

    void Initialize(Callback<> done) override { views.Initialize(Kits().Rough(done)); }

    bool IsConsentFormOpen() const override { return false; }

    bool IsInitialized() const override { return views.IsInitialized(); }

    AdChannel& Channel(AdFormat format) override { return views.Channel(format); }

    void Load(AdFormat format, const std::string& id) override {
        formats[id] = format;
        Kits().After(Kits().chance.Range(0.0f, 5.0f), [this, id] {
            ready.insert(id);
            Tell(&AdChannel::loaded, id);
        });
    }

    bool IsReady(const std::string& id) const override { return ready.contains(id); }

    void ShowFullScreen(const std::string& id) override {
        ready.erase(id);
        PerGame<Phone>().Show(
            formats.at(id) == AdFormat::REWARDED, false,
            {.opened = [this, id] { Tell(&AdChannel::displayed, id); },
             .rewarded = [this, id] { Tell(&AdChannel::rewardReceived, id); },
             .closed = [this, id] { Tell(&AdChannel::hidden, id); },
             .failed = [this, id] { Channel(formats.at(id)).displayFailed.Raise(id, "no luck"); }});
    }

    void CreateView(AdFormat format, const std::string& id, AdPlace place) override {
        views.CreateView(format, id, place);
    }

    void PlaceView(const std::string& id, AdPlace place) override { views.PlaceView(id, place); }

    void ShowView(const std::string& id) override { views.ShowView(id); }

    void HideView(const std::string& id) override { views.HideView(id); }

    void DestroyView(const std::string& id) override { views.DestroyView(id); }

    void SetBannerParameter(const std::string&, const std::string&, const std::string&) override {}

    void SetBannerBackground(const std::string&, Color) override {}

    void StartBannerRefresh(const std::string& id) override { views.StartBannerRefresh(id); }

private:
    void Tell(AdChannel::InfoEvent AdChannel::* event, const std::string& id) {
        (Channel(formats.at(id)).*event).Raise(id, std::nullopt);
    }

    AdChannelKit& views;
    std::map<std::string, AdFormat> formats;
    std::set<std::string> ready;
};

class RoughRemoteConfig : public RemoteConfigService {
public:
    explicit RoughRemoteConfig(RemoteConfigService& standIn) : service(standIn) {}

    void CheckDependencies(Callback<bool> done) override { service.CheckDependencies(Kits().Rough(done)); }

    void SetDefaults(RemoteValues defaults, Callback<bool> done) override {
        service.SetDefaults(std::move(defaults), Kits().Rough(done));
    }

    void Fetch(Callback<FetchInfo> done) override { service.Fetch(Kits().Rough(done)); }

    void Activate(Callback<bool> done) override { service.Activate(Kits().Rough(done)); }

    std::vector<std::string> Keys() const override { return service.Keys(); }

    std::string GetString(std::string_view key) const override { return service.GetString(key); }

private:
    RemoteConfigService& service;
};

class RoughAccounts : public PlayerAccounts {
public:
    explicit RoughAccounts(PlayerAccounts& standIn) : service(standIn) {}

    void Initialize(const std::string& environment, Done done) override {
        service.Initialize(environment, Kits().Rough(done));
    }

    void SignInAnonymously(Done done) override { service.SignInAnonymously(Kits().Rough(done)); }

    bool IsSignedIn() const override { return service.IsSignedIn(); }

    std::string PlayerId() const override { return service.PlayerId(); }

    void SetDisplayName(const std::string& name, Done done) override {
        service.SetDisplayName(name, Kits().Rough(done));
    }

    void SaveData(const Json::Map& values, Done done) override {
        service.SaveData(values, Kits().Rough(done));
    }

    void CallScript(const std::string& script, const Json::Map& arguments,
                    Reply<std::string> reply) override {
        service.CallScript(script, arguments, Kits().Rough(reply));
    }

    void AddScore(const std::string& board, double score, Done done) override {
        service.AddScore(board, score, Kits().Rough(done));
    }

    void GetScores(const std::string& board, int offset, int limit,
                   Reply<std::vector<LeaderboardEntry>> reply) override {
        service.GetScores(board, offset, limit, Kits().Rough(reply));
    }

    void GetPlayerScore(const std::string& board, Reply<LeaderboardEntry> reply) override {
        service.GetPlayerScore(board, Kits().Rough(reply));
    }

private:
    PlayerAccounts& service;
};

/// Reports every order and every failure twice.
class RoughStore : public AppStore, public Object {
public:
    explicit RoughStore(AppStore& standIn) : service(standIn) {
        service.purchasePending.Add(this, [this](const StoreOrder& order) {
            Repeat([this, order] { purchasePending.Raise(order); });
        });
        service.purchaseFailed.Add(this, [this](const FailedOrder& order) {
            Repeat([this, order] { purchaseFailed.Raise(order); });
        });
    }

    void Connect(Callback<bool> done) override { service.Connect(Kits().Rough(done)); }

    void FetchProducts(std::vector<ProductListing> listings, Callback<> done) override {
        service.FetchProducts(std::move(listings), Kits().Rough(done));
    }

    /// The answer comes after the orders, as it must.
    void FetchPurchases(Callback<bool> done) override {
        service.FetchPurchases([done](bool fetched) { Kits().After(7, [=] { done(fetched); }); });
    }

    const StoreProduct* FindProduct(const std::string& id) const override { return service.FindProduct(id); }

    void Purchase(const std::string& productId) override { service.Purchase(productId); }

    void ConfirmPurchase(const StoreOrder& order) override { service.ConfirmPurchase(order); }

    bool CanRestore() const override { return service.CanRestore(); }

    void RestoreTransactions(Callback<bool, std::string> done) override {
        service.RestoreTransactions(Kits().Rough(done));
    }

private:
    static void Repeat(const std::function<void()>& report) {
        Kits().After(Kits().chance.Range(0.0f, 4.0f), report);
        Kits().After(6, report);
    }

    AppStore& service;
};

class RoughConsent : public ConsentKit {
public:
    explicit RoughConsent(ConsentKit& standIn) : service(standIn) {}

    bool CanRequestAds() const override { return service.CanRequestAds(); }

    void RequestUpdate(bool underAge, Done done) override {
        service.RequestUpdate(underAge, Kits().Rough(done));
    }

    void ShowFormIfRequired(Done dismissed) override { service.ShowFormIfRequired(Kits().Rough(dismissed)); }

    bool IsFormOpen() const override { return service.IsFormOpen(); }

private:
    ConsentKit& service;
};

class RoughReview : public AppReview {
public:
    explicit RoughReview(AppReview& standIn) : service(standIn) {}

    void RequestReviewFlow(Callback<bool> done) override { service.RequestReviewFlow(Kits().Rough(done)); }

    void LaunchReviewFlow(Callback<bool> done) override { service.LaunchReviewFlow(Kits().Rough(done)); }

private:
    AppReview& service;
};

class RoughAnalytics : public AnalyticsService {
public:
    explicit RoughAnalytics(AnalyticsService& standIn) : service(standIn) {}

    void CheckDependencies(Callback<bool> done) override { service.CheckDependencies(Kits().Rough(done)); }

    void SetUserId(const std::string& id) override { service.SetUserId(id); }

    void SetUserProperty(const std::string& name, const std::string& value) override {
        service.SetUserProperty(name, value);
    }

    void LogEvent(const std::string& name, const EventParameters& parameters) override {
        service.LogEvent(name, parameters);
    }

private:
    AnalyticsService& service;
};

/// Any of its calls may throw.
class RoughNotifications : public NotificationService {
public:
    explicit RoughNotifications(NotificationService& standIn) : service(standIn) {}

    void RequestPermission(Callback<bool> done) override { service.RequestPermission(Kits().Rough(done)); }

    void RegisterChannelGroup(const std::string& id, const std::string& name) override {
        Working().RegisterChannelGroup(id, name);
    }

    void RegisterChannel(const NotificationChannel& channel) override { Working().RegisterChannel(channel); }

    int Schedule(const Notification& notification, const std::string& channelId) override {
        return Working().Schedule(notification, channelId);
    }

    Status StatusOf(int id) const override { return Working().StatusOf(id); }

    void Cancel(int id) override { Working().Cancel(id); }

    void CancelAll() override { Working().CancelAll(); }

private:
    NotificationService& Working() const {
        if (Kits().chance.Chance(0.2f)) {
            throw std::runtime_error("the notification service is out of order");
        }
        return service;
    }

    NotificationService& service;
};

template <class Rough, class Interface>
void Replace() {
    Provide<Interface>(std::make_shared<Rough>(Service<Interface>()));
}

} // namespace

const AdsSeen& ProvideRoughServices(uint64_t seed) {
    Kits().chance.Seed(seed);
    Replace<RoughObjectKit, AdObjectKit>();
    Replace<RoughChannelKit, AdChannelKit>();
    Replace<RoughConsent, ConsentKit>();
    Replace<RoughRemoteConfig, RemoteConfigService>();
    Replace<RoughAccounts, PlayerAccounts>();
    Replace<RoughStore, AppStore>();
    Replace<RoughReview, AppReview>();
    Replace<RoughAnalytics, AnalyticsService>();
    Replace<RoughNotifications, NotificationService>();
    return PerGame<Phone>().seen;
}

} // namespace plum
