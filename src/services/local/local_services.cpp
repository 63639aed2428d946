#include "services/local/local_services.h"

#include "engine/data/preferences.h"
#include "engine/game.h"
#include "engine/platform/system.h"
#include "services/analytics_services.h"
#include "services/app_review.h"
#include "services/connectivity.h"
#include "services/device.h"
#include "services/local/local_notifications.h"
#include "services/local/local_remote_config.h"

#include <random>

namespace plum {

namespace {

/// Writes each event into the journal under its own name. Like a real SDK, it accepts events while offline.
class LocalAnalytics : public AnalyticsService, StandIn {
public:
    // OnDevice keeps the connectivity mode out of it: events are dropped only when the mode listed
    // for "analytics" itself does not succeed.
    LocalAnalytics() : StandIn("analytics", Reach::OnDevice) {}

    void CheckDependencies(Callback<bool> done) override {
        AnswerLater([this, done] { done(Succeeds()); });
    }

    void SetUserId(const std::string& id) override { Note("userId", id); }

    void SetUserProperty(const std::string& property, const std::string& value) override {
        Note("userProperty", Json::Map{{property, value}});
    }

    void LogEvent(const std::string& event, const EventParameters& parameters) override {
        if (Succeeds()) {
            Note(event, parameters);
        }
    }
};

// Writes crash report data into the journal through Keep, which drops it without a word when the
// mode does not succeed. The callers have no callback and learn nothing of the loss.
class LocalCrashReporter : public CrashReporter, StandIn {
public:
    LocalCrashReporter() : StandIn("crash", Reach::OnDevice) {}

    void Log(const std::string& line) override { Keep("log", line); }

    void SetCustomKey(const std::string& key, const std::string& value) override {
        Keep("key", Json::Map{{key, value}});
    }

    void ReportUncaughtExceptionsAsFatal(bool on) override { Keep("fatalExceptions", on); }

private:
    void Keep(std::string what, Json details) const {
        if (Succeeds()) {
            Note(std::move(what), std::move(details));
        }
    }
};

class LocalAttribution : public AttributionService, StandIn {
public:
    LocalAttribution() : StandIn("attribution", Reach::OnDevice) {}

    // The token itself becomes the name of the journal entry, so a search in the journal has to
    // use the token and not a readable event name.
    void TrackEvent(const std::string& token, const EventParameters& parameters) override {
        if (Succeeds()) {
            Note(token, parameters);
        }
    }

    void TrackAdRevenue(const AdRevenue& ad) override {
        // Goes through TrackEvent so that ad revenue is dropped in the same modes as other events.
        TrackEvent("adRevenue", {{"source", ad.source},
                                 {"revenue", ad.revenue},
                                 {"currency", ad.currency},
                                 {"network", ad.network},
                                 {"adUnit", ad.adUnit},
                                 {"placement", ad.placement}});
    }
};

/// In the mode `fails` there is a network, but no internet.
class LocalConnectivity : public Connectivity, StandIn {
public:
    LocalConnectivity() : StandIn("connectivity") {}

    bool IsNetworkReachable() const override { return Mode() != ServiceMode::offline; }

    bool IsInternetVerified() const override { return Succeeds(); }
};

class LocalAppReview : public AppReview, StandIn {
public:
    LocalAppReview() : StandIn("review") {}

    void RequestReviewFlow(Callback<bool> done) override {
        Note("request");
        AnswerLater([this, done] { done(Succeeds()); });
    }

    void LaunchReviewFlow(Callback<bool> done) override {
        Note("launch");
        // The mode is read when the answer is due, not when the flow is launched. The pause and
        // resume of CoverGame come before the callback, and are left out when the launch fails.
        AnswerLater([this, done] {
            if (Succeeds()) {
                CoverGame();
            }
            done(Succeeds());
        });
    }
};

/// A desktop has a browser and a mail program, and none of a phone's apps.
bool HasApplicationFor(std::string_view url) {
    return url.starts_with("https://") || url.starts_with("http://") || url.starts_with("mailto:");
}

/// This computer. The settings' options can make it look like a phone.
class LocalDevice : public DeviceService, StandIn {
public:
    LocalDevice() : StandIn("device", Reach::OnDevice) {}

    int SystemMemorySize() const override {
        const Json& pretended = Option("systemMemory");
        // A number in the options replaces the measured memory; anything else there is ignored.
        return pretended.IsNumber() ? static_cast<int>(pretended.AsInteger()) : SystemMemoryMegabytes();
    }

    int GraphicsMemorySize() const override { return static_cast<int>(Option("graphicsMemory").AsInteger()); }

    /// Pretends that the 9:16 area of the window is as wide as a phone. So ads keep their size relative to
    /// the game's widgets, whatever the window's size and shape.
    float ScreenDensity() const override {
        const Vec2 screen = Game::Current().ScreenSize();
        // A window of 1920 x 1080 counts as 1080 * 9 / 16 = 607.5 pixels wide, and with a screen
        // width of 2.5 inches the density is 243. A window narrower than 9:16 counts with its full
        // width.
        const float width = std::min(screen.x, screen.y * 9 / 16);
        return width / static_cast<float>(Option("screenWidthInches").AsReal());
    }

    bool IsMobilePlatform() const override { return Option("mobile").AsBool(); }

    std::string ModelName() const override { return Option("model").AsText(); }

    std::string OperatingSystem() const override {
        const Json& pretended = Option("operatingSystem");
        return pretended.IsText() ? pretended.AsText() : OperatingSystemName();
    }

    // Creates the identifier on the first call and keeps it in the preferences, so later calls
    // return the same one. If the key is deleted, the next call makes a new identifier.
    std::string UniqueIdentifier() const override {
        constexpr auto kKey = "device_identifier";
        if (!PlayerPreferences().HasKey(kKey)) {
            std::random_device chance;
            // Each number is padded to eight hex digits, so the identifier has 24 digits even when
            // a number is small.
            PlayerPreferences().SetString(kKey,
                                          fmt::format("{:08x}{:08x}{:08x}", chance(), chance(), chance()));
        }
        return PlayerPreferences().GetString(kKey);
    }

    /// On a phone, opening a link pauses the game and later resumes it. This imitates that.
    void OpenUrl(const std::string& url) override {
        // Noted before the check, so the journal also shows links that nothing here can open.
        Note("openUrl", url);
        if (!HasApplicationFor(url)) {
            return;
        }

        // A headless game opens no browser, but still goes through the pause and the resume below.
        if (!Game::Current().Options().headless) {
            OpenInBrowser(url);
        }
        // The resume is queued only once the pause has happened, so at least one frame passes
        // between them. It arrives although the game is paused, because the answer queue counts
        // frames by itself.
        AnswerLater([this] {
            Game::Current().SetPaused(true);
            AnswerLater([] { Game::Current().SetPaused(false); });
        });
    }

    void Vibrate() override { Note("vibrate"); }
};

} // namespace

void ProvideLocalServices() {
    Provide<RemoteConfigService>(std::make_shared<LocalRemoteConfig>());
    Provide<AnalyticsService>(std::make_shared<LocalAnalytics>());
    Provide<CrashReporter>(std::make_shared<LocalCrashReporter>());
    Provide<AttributionService>(std::make_shared<LocalAttribution>());
    Provide<Connectivity>(std::make_shared<LocalConnectivity>());
    Provide<DeviceService>(std::make_shared<LocalDevice>());
    Provide<NotificationService>(std::make_shared<LocalNotifications>());
    Provide<AppReview>(std::make_shared<LocalAppReview>());
}

} // namespace plum
