#pragma once

#include "core/analytics/analytics_records.h"
#include "core/text/date_time.h"

#include <string>

namespace plum {

/// Receives the events of `AppEventTracker`. The `ads` layer provides it; without it, events are dropped.
class EventTracker {
public:
    virtual ~EventTracker() = default;

    virtual void LogEvent(const std::string& name) = 0;
    /// `record` has the event's fields in order, with enums as names and without unset texts.
    virtual void LogRecord(const Json& record) = 0;
    virtual void SetUserProperties(const Analytics::USER_PROPERTIES& property) = 0;
    virtual void TrackLevelStart(int level) = 0;
    virtual void TrackLevelWin(int level, DateTime levelStartTime) = 0;
    virtual void TrackLevelFail(int level, int failCount, DateTime levelStartTime) = 0;
};

/// How screens and engines report what the player does.
namespace AppEventTracker {

/// Runs the analytics SDK's dependency check, and logs a failure.
void Init();

/// A plain event without parameters.
void LogEvent(const std::string& name);
void SetUserProperty(Analytics::USER_PROPERTIES_TYPE type, std::string value);

void LogEventFeature(Analytics::ML_EVENT_TYPE eventType);
// Milestone events. The caller checks the threshold, and keeps the flag that makes sure each is sent once.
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

/// Context for the crash reporter. Neither call can fail.
namespace CrashReport {

void Log(const std::string& line);
/// Sets the key "Current Scene".
void SetCurrentScene(const std::string& name);

} // namespace CrashReport

} // namespace plum
