#pragma once

#include "ads/tracking/kq_tracker.h"
#include "core/util/logger.h"

#include <string>

namespace plum {

/// The log of one adapter or manager: each line begins with its name.
struct AdLog {
    template <class... Args>
    void operator()(fmt::format_string<Args...> format, Args&&... args) const {
        Logger::Error(name + fmt::format(format, std::forward<Args>(args)...));
    }

    void ToCrashReport(const std::string& text) const { KQTracker::CrashlyticsLog(name + text); }

    void ToBoth(const std::string& text) const {
        Logger::Error(name + text);
        ToCrashReport(text);
    }

    std::string name;
};

} // namespace plum
