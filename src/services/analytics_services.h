#pragma once

#include "engine/data/json.h"
#include "services/callback.h"

#include <string>

namespace plum {

/// Named parameters (texts or numbers), in the order they are sent.
using EventParameters = Json::Map;

/// Events and user properties. Threads are as callback.h says, here and below.
class AnalyticsService {
public:
    virtual ~AnalyticsService() = default;

    virtual void CheckDependencies(Callback<bool> onAvailable) = 0;
    virtual void SetUserId(const std::string& id) = 0;
    virtual void SetUserProperty(const std::string& name, const std::string& value) = 0;
    virtual void LogEvent(const std::string& name, const EventParameters& parameters) = 0;
};

class CrashReporter {
public:
    virtual ~CrashReporter() = default;

    virtual void Log(const std::string& line) = 0;
    virtual void SetCustomKey(const std::string& key, const std::string& value) = 0;
    virtual void ReportUncaughtExceptionsAsFatal(bool on) = 0;
};

/// Tells which advertising brought a player, and what that player earns us.
class AttributionService {
public:
    struct AdRevenue {
        std::string source;
        double revenue = 0;
        std::string currency;
        std::string network;
        std::string adUnit;
        std::string placement;
    };

    virtual ~AttributionService() = default;

    virtual void TrackEvent(const std::string& token, const EventParameters& parameters) = 0;
    virtual void TrackAdRevenue(const AdRevenue& revenue) = 0;
};

} // namespace plum
