#include "core/analytics/analytics.h"

#include "core/records/player_data.h"
#include "core/util/service_utility.h"
#include "engine/base/log.h"
#include "engine/base/per_game.h"
#include "services/analytics_services.h"

namespace plum {

using namespace Analytics;

namespace {

template <class Record>
void Send(const Record& record) {
    if (EventTracker* tracker = FindService<EventTracker>()) {
        tracker->LogRecord(ToJson(record, {.enumsByName = true}));
    }
}

YesNo AsYesNo(bool yes) {
    return yes ? YesNo::_yes : YesNo::_no;
}

void SendAdEvent(AdType type, std::string position, bool succeeded) {
    Send(Feature_AD_TRACKING{.tracking_type = type,
                             .tracking_position = std::move(position),
                             .tracking_result = succeeded ? AdResult::_succeed : AdResult::_fail,
                             .tracking_internet = AsYesNo(ServiceUtility::InternetAvailable()),
                             .tracking_remove_ads = AsYesNo(PlayerData::Current().noAds)});
}

template <class Record>
void SendCurrencyEvent(Flow type, std::string item, int amount) {
    Send(Record{
        .tracking_type = type, .tracking_target = std::move(item), .tracking_value = std::to_string(amount)});
}

} // namespace

namespace AppEventTracker {

void Init() {
    Service<AnalyticsService>().CheckDependencies([](bool available) {
        if (!available) {
            LogWarning("The analytics kit could not resolve its dependencies: unavailable");
        }
    });
}

void LogEvent(const std::string& name) {
    if (EventTracker* tracker = FindService<EventTracker>()) {
        tracker->LogEvent(name);
    }
}

void SetUserProperty(USER_PROPERTIES_TYPE type, std::string value) {
    if (EventTracker* tracker = FindService<EventTracker>()) {
        tracker->SetUserProperties({type, std::move(value)});
    }
}

void LogEventFeature(ML_EVENT_TYPE eventType) {
    LogEvent(EnumName(eventType));
}

void PushEvent5RewardVideos() {
    LogEventFeature(ML_EVENT_TYPE::Feature_selected_5_ads);
}

void PushEvent7RewardVideos() {
    LogEventFeature(ML_EVENT_TYPE::Feature_selected_7_ads);
}

void PushEvent10RewardVideos() {
    LogEventFeature(ML_EVENT_TYPE::Feature_selected_10_ads);
}

void PushEvent15RewardVideos() {
    LogEventFeature(ML_EVENT_TYPE::Feature_selected_15_ads);
}

void PushEventFinishRoom1() {
    LogEventFeature(ML_EVENT_TYPE::Feature_selected_unlockroom1);
}

void PushEvent5RewardVideos3Move() {
    LogEventFeature(ML_EVENT_TYPE::Feature_selected_5_ads_3move);
}

void PushEventWinLevelCount_Gequal53() {
    LogEventFeature(ML_EVENT_TYPE::feature_selected_level_win_01);
}

void PushEventLoseLevelCount_Gequa25() {
    LogEventFeature(ML_EVENT_TYPE::feature_selecterd_level_fail_01);
}

void PushEvent7FreeGemByAdsRewardVideo() {
    LogEventFeature(ML_EVENT_TYPE::feature_selected_predict_ad_gem_end);
}

void PushEventLevelUnlock_Gequal44() {
    LogEventFeature(ML_EVENT_TYPE::Feature_selected_level_unlock_44);
}

void PushEventGemEarned_Gequal800() {
    LogEventFeature(ML_EVENT_TYPE::Feature_selected_earn_gem_800);
}

void PushEventSpentIAP_Gequal_5Dollar() {
    LogEventFeature(ML_EVENT_TYPE::Feature_selected_in_app_purchase_5);
}

void LogEventLevelStatus(int level, LevelType type, LevelStatus status, LevelButton button, int booster,
                         int turnPlay, int moveCount, DateTime levelStartTime) {
    EventTracker* tracker = FindService<EventTracker>();
    if (!tracker) {
        return;
    }

    // Only the seconds within the minute, on purpose: existing reports have always had that value.
    const int64_t seconds =
        (DateTimeUtility::GetUtcNow() - levelStartTime).WholeSeconds() % kSecondsPerMinute;
    Send(Feature_LEVEL_TRACKING{.tracking_lv_current = std::to_string(level),
                                .tracking_turn_play = std::to_string(turnPlay),
                                .tracking_move_count = std::to_string(moveCount),
                                .tracking_time_played = std::to_string(seconds),
                                .tracking_booster_name = static_cast<LevelBooster>(booster),
                                .tracking_type = type,
                                .tracking_status = status,
                                .tracking_button = button});

    if (type == LevelType::_start) {
        tracker->TrackLevelStart(level);
    } else if (status == LevelStatus::_lose) {
        tracker->TrackLevelFail(level, turnPlay, levelStartTime);
    } else if (status == LevelStatus::_win) {
        tracker->TrackLevelWin(level, levelStartTime);
    }
}

void LogEventIap(std::string position, std::string id, std::string value, IapResult result) {
    Send(Feature_IAP_TRACKING{.tracking_position = std::move(position),
                              .tracking_id = std::move(id),
                              .tracking_value = std::move(value),
                              .tracking_result = result});
}

void LogEventRewardAd(std::string position, bool succeeded) {
    SendAdEvent(AdType::_reward, std::move(position), succeeded);
}

void LogEventInterstitialAd(std::string position, bool succeeded) {
    SendAdEvent(AdType::_inters, std::move(position), succeeded);
}

void LogEventSub(std::string actionName, std::string value) {
    Send(Feature_IAP{.eventName = "sub", .action_name = std::move(actionName), .value = std::move(value)});
}

void LogEventGem(Flow type, std::string item, int amount) {
    SendCurrencyEvent<Feature_GEM_TRACKING>(type, std::move(item), amount);
}

void LogEventCoin(Flow type, std::string item, int amount) {
    SendCurrencyEvent<Feature_COIN_TRACKING>(type, std::move(item), amount);
}

void LogEventTutorial(TutorialType type, std::string name, int index) {
    Send(Feature_TUTORIAL_TRACKING{
        .tracking_name = std::move(name), .tracking_index = std::to_string(index), .tracking_type = type});
}

void LogEventDecoration(DecorationAction action, UnlockType unlockType, std::string roomName,
                        std::string decorationName, int variantIndex) {
    Send(Feature_DECORATION{.name_decoration = std::move(decorationName),
                            .name_room = std::move(roomName),
                            .action_name = action,
                            .index_decoration = static_cast<DecorationIndex>(variantIndex + 1),
                            .type_unlock = unlockType});
}

} // namespace AppEventTracker

namespace CrashReport {

void Log(const std::string& line) {
    if (CrashReporter* reporter = FindService<CrashReporter>()) {
        Guarded("crash reporter", [&] { reporter->Log(line); });
    }
}

void SetCurrentScene(const std::string& name) {
    if (CrashReporter* reporter = FindService<CrashReporter>()) {
        Guarded("crash reporter", [&] { reporter->SetCustomKey("Current Scene", name); });
    }
}

} // namespace CrashReport

} // namespace plum
