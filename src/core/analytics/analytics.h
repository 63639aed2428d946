#pragma once

#include "core/analytics/analytics_records.h"
#include "core/text/date_time.h"

#include <string>

namespace plum {

/// Where `AppEventTracker` hands its events. The trackers fill it in; without them events go nowhere.
class EventTracker {
public:
    virtual ~EventTracker() = default;

    virtual void LogEvent(const std::string& name) = 0;
    /// A record's fields in order, enumerations by name, absent texts left out.
    virtual void LogRecord(const Json& record) = 0;
    virtual void SetUserProperties(const Analytics::USER_PROPERTIES& property) = 0;
    virtual void TrackLevelStart(int level) = 0;
    virtual void TrackLevelWin(int level, DateTime levelStartTime) = 0;
    virtual void TrackLevelFail(int level, int failCount, DateTime levelStartTime) = 0;
};

/// How screens and engines report what the player does.
namespace AppEventTracker {

/// Asks the analytics kit to check itself, and logs a bad answer.
void Init();

/// A plain event without parameters.
void LogEvent(const std::string& name);
void SetUserProperty(Analytics::USER_PROPERTIES_TYPE type, std::string value);

void LogEventFeature(Analytics::ML_EVENT_TYPE eventType);
// The callers test the thresholds, and keep the flags that let each milestone go out once.
void PushEvent5RewardVideos();
void PushEvent7RewardVideos();
void PushEvent10RewardVideos();
void PushEvent15RewardVideos();
void PushEventFinishRoom1();
void PushEvent5RewardVideos3Move();
void PushEventWinLevelCount_Gequal53();
void PushEventLoseLevelCount_Gequa25();
void PushEvent7FreeGemByAdsRewardVideo();
void PushEventLevelUnlock_Gequal44();
void PushEventGemEarned_Gequal800();
void PushEventSpentIAP_Gequal_5Dollar();

/// `booster` is -1 for none. A start, a loss and a win also go to the level trackers.
void LogEventLevelStatus(int level, Analytics::LevelType type, Analytics::LevelStatus status,
                         Analytics::LevelButton button, int booster, int turnPlay, int moveCount,
                         DateTime levelStartTime);
void LogEventIap(std::string position, std::string id, std::string value, Analytics::IapResult result);
void LogEventRewardAd(std::string position, bool succeeded);
void LogEventInterstitialAd(std::string position, bool succeeded);
void LogEventSub(std::string actionName, std::string value);
void LogEventGem(Analytics::Flow type, std::string item, int amount);
void LogEventCoin(Analytics::Flow type, std::string item, int amount);
void LogEventTutorial(Analytics::TutorialType type, std::string name, int index);
void LogEventDecoration(Analytics::DecorationAction action, Analytics::UnlockType unlockType,
                        std::string roomName, std::string decorationName, int variantIndex);

} // namespace AppEventTracker

/// What the crash reporter should know if the game dies. Neither call can fail.
namespace CrashReport {

void Log(const std::string& line);
/// Sets the key "Current Scene".
void SetCurrentScene(const std::string& name);

} // namespace CrashReport

} // namespace plum
