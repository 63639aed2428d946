#pragma once

#include "core/singleton.h"
#include "services/analytics_services.h"

#include <string>

namespace plum {

/// Waits for the analytics SDK, then reports who the player is and how long they have been playing. Events
/// sent before the SDK is ready are dropped, not queued.
class TrackerController : public ComponentSingleton<TrackerController> {
public:
    void LogEvent(const std::string& name, const EventParameters& parameters) const;
    void SetUserProperties(const std::string& name, const std::string& value) const;

    /// When true, nothing is sent.
    bool debug = false;

    FIELDS(TrackerController, debug);

private:
    void OnStart() override;
    void OnDependenciesChecked(bool available);
    void ReportRetention() const;
    void ReportDaysPlayed() const;

    bool IsSending() const { return firebaseIsReady && !debug; }

    bool firebaseIsReady = false;
};

} // namespace plum
