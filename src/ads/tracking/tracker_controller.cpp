#include "ads/tracking/tracker_controller.h"

#include "ads/tracking/kq_tracker.h"
#include "core/text/date_time.h"
#include "core/util/logger.h"
#include "engine/base/text.h"
#include "engine/data/preferences.h"
#include "services/device.h"

namespace plum {

REGISTER_COMPONENT(TrackerController);

namespace {

constexpr auto kFirstOpenKey = "FirstOpen";
constexpr auto kLastOpenKey = "LastOpen";
constexpr auto kDaysPlayedKey = "DayPlayed";

/// Returns the earliest possible time if none is stored.
DateTime StoredTime(std::string_view key) {
    return {ParseInt64(PlayerPreferences().GetString(key)).value_or(0)};
}

void StoreTime(std::string_view key, DateTime time) {
    PlayerPreferences().SetString(key, std::to_string(time.ticks));
}

} // namespace

void TrackerController::OnStart() {
    if (IsInstance()) {
        Service<AnalyticsService>().CheckDependencies(
            WhileAlive(this, [this](bool available) { OnDependenciesChecked(available); }));
    }
}

void TrackerController::OnDependenciesChecked(bool available) {
    if (!available) {
        Logger::Error("The analytics kit is unavailable");
        LogWarning("google rc failed");
        return;
    }

    firebaseIsReady = true;
    Guarded("crash reporter", [] { Service<CrashReporter>().ReportUncaughtExceptionsAsFatal(true); });
    Guarded("analytics",
            [] { Service<AnalyticsService>().SetUserId(Service<DeviceService>().UniqueIdentifier()); });

    ReportRetention();
    ReportDaysPlayed();
    PlayerPreferences().Save();
}

void TrackerController::ReportRetention() const {
    const DateTime now = DateTimeUtility::GetNow();
    if (StoredTime(kFirstOpenKey) == DateTime()) {
        StoreTime(kFirstOpenKey, now);
    }
    SetUserProperties("retent_type", std::to_string((now - StoredTime(kFirstOpenKey)).WholeDays()));
}

void TrackerController::ReportDaysPlayed() const {
    const DateTime now = DateTimeUtility::GetNow();
    if (StoredTime(kLastOpenKey).DayOfYear() != now.DayOfYear()) {
        const int daysPlayed = PlayerPreferences().GetInt(kDaysPlayedKey) + 1;
        PlayerPreferences().SetInt(kDaysPlayedKey, daysPlayed);
        SetUserProperties("days_played", std::to_string(daysPlayed));
    }
    StoreTime(kLastOpenKey, now);
}

void TrackerController::LogEvent(const std::string& name, const EventParameters& parameters) const {
    if (IsSending()) {
        KQTracker::LogEvent(name, parameters);
    }
}

void TrackerController::SetUserProperties(const std::string& name, const std::string& value) const {
    if (IsSending()) {
        Guarded("analytics", [&] { Service<AnalyticsService>().SetUserProperty(name, value); });
    }
}

} // namespace plum
