#pragma once

#include "services/analytics_services.h"

#include <string>

/// Calls the analytics SDK and the crash reporter directly, whether or not they are ready. An error in an SDK
/// never stops the game.
namespace plum::KQTracker {

void CrashlyticsLog(const std::string& message);
void CrashlyticsSetCustomKey(const std::string& key, const std::string& value);

void LogEvent(const std::string& name, const EventParameters& parameters = {});
/// `value` is a text or a number.
void LogEvent(const std::string& name, const std::string& parameterName, const Json& value);

} // namespace plum::KQTracker
