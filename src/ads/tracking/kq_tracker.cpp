#include "ads/tracking/kq_tracker.h"

#include "core/analytics/analytics.h"
#include "engine/base/log.h"
#include "engine/base/per_game.h"

namespace plum::KQTracker {

void CrashlyticsLog(const std::string& message) {
    CrashReport::Log(message);
}

void CrashlyticsSetCustomKey(const std::string& key, const std::string& value) {
    Guarded("crash reporter", [&] { Service<CrashReporter>().SetCustomKey(key, value); });
}

void LogEvent(const std::string& name, const EventParameters& parameters) {
    Guarded("analytics", [&] { Service<AnalyticsService>().LogEvent(name, parameters); });
}

void LogEvent(const std::string& name, const std::string& parameterName, const Json& value) {
    LogEvent(name, {{parameterName, value}});
}

} // namespace plum::KQTracker
