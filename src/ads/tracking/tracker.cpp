#include "ads/tracking/tracker.h"

#include "ads/tracking/mmp_tracker.h"
#include "ads/tracking/tracker_controller.h"
#include "core/records/player_data.h"

#include <fmt/format.h>

namespace plum::Tracker {

namespace {

std::string SecondsSince(DateTime universalStart) {
    return std::to_string((DateTimeUtility::GetUtcNow() - universalStart).WholeSeconds());
}

int PayerGroup(float dollars) {
    for (const int threshold : {50, 20, 10, 5, 2}) {
        if (dollars >= static_cast<float>(threshold)) {
            return threshold;
        }
    }
    return 0;
}

void TrackAd(const char* adType, const char* displayedEvent, const std::string& placement) {
    const std::string level = std::to_string(PlayerData::Current().match3Data.level);
    const EventParameters parameters{{"level", level}, {"ad_type", adType}, {"ad_placement", placement}};

    LogEvent("ads_log", parameters);
    MMPTracker::LogEvent("ads_log", parameters);
    MMPTracker::LogEvent(displayedEvent, {{"level", level}, {"placement", placement}});
}

} // namespace

void LogEvent(const std::string& name) {
    LogEvent(name, {});
}

void LogEvent(const std::string& name, const EventParameters& parameters) {
    TrackerController::Instance().LogEvent(name, parameters);
}

void LogRecord(const Json& record) {
    EventParameters fields = record.Members();
    std::erase_if(fields, [](const auto& field) { return field.second.AsText() == "NONE"; });
    if (fields.empty()) {
        return;
    }

    const std::string name = fields.front().second.AsText();
    fields.erase(fields.begin());
    LogEvent(name, fields);
}

void SetUserProperties(const Analytics::USER_PROPERTIES& property) {
    SetUserProperties(EnumName(property.user_properties), property.value);
}

void SetUserProperties(const std::string& name, const std::string& value) {
    TrackerController::Instance().SetUserProperties(name, value);
}

void TrackLevelStart(int level) {
    LogEvent("level_start", {{"level", std::to_string(level)}});
    MMPTracker::LogEvent("level_start");
}

void TrackLevelWin(int level, DateTime levelStartTime) {
    const EventParameters parameters{
        {"level", std::to_string(level)},
        {"time_played", SecondsSince(levelStartTime)},
    };

    LogEvent(fmt::format("checkpoint_{:02}", level));
    LogEvent("level_complete", parameters);
    MMPTracker::LogEvent(fmt::format("lv_win_{:02}", level));
    MMPTracker::LogEvent("level_achieved", parameters);
    SetUserProperties("level", std::to_string(level + 1));
}

void TrackLevelFail(int level, int levelFailCount, DateTime levelStartTime) {
    const EventParameters parameters{
        {"level", std::to_string(level)},
        {"fail_count", std::to_string(levelFailCount)},
        {"time_played", SecondsSince(levelStartTime)},
    };

    LogEvent("level_fail", parameters);
    MMPTracker::LogEvent("level_fail", parameters);
}

void TrackLevelSkip(int level, int levelFailCount, DateTime /*levelStartTime*/) {
    LogEvent("level_skip",
             {{"level", std::to_string(level)}, {"fail_count", std::to_string(levelFailCount)}});
    MMPTracker::LogEvent("level_skip");
}

void LogIAP(float spent) {
    float& total = PlayerData::Current().tempData.spentIAP;
    total += spent;
    SetUserProperties("paying_type", std::to_string(PayerGroup(total)));
}

void TrackIAP(const std::vector<PurchasedItem>& order) {
    for (const PurchasedItem& item : order) {
        for (int unit = 0; unit < item.quantity; ++unit) {
            MMPTracker::LogIAPRevenue(item);
            LogIAP(unit == 0 ? 0 : item.priceInUSD);
        }
    }
}

void TrackAdAppOpen(const std::string& placement) {
    TrackAd("APP_OPEN_AD", "app_open_displayed", placement);
}

void TrackAdReward(const std::string& placement) {
    TrackAd("REWARDED", "rewarded_displayed", placement);
}

void TrackAdInterstitial(const std::string& placement) {
    TrackAd("INTERSTITIAL", "inters_displayed", placement);
}

} // namespace plum::Tracker
