#pragma once

#include "core/analytics/analytics_records.h"
#include "core/text/date_time.h"
#include "services/analytics_services.h"

#include <string>
#include <vector>

namespace plum {

/// One line of a confirmed store order.
struct PurchasedItem {
    std::string productId;
    std::string currencyCode;
    /// In that currency.
    double localizedPrice = 0;
    float priceInUSD = 0;
    int quantity = 1;
};

/// Reports to analytics and attribution. Analytics events are dropped until that service is ready.
namespace Tracker {

void LogEvent(const std::string& name);
void LogEvent(const std::string& name, const EventParameters& parameters);
/// The first field names the event; the others are its parameters, unless absent or "NONE".
void LogRecord(const Json& record);

template <Record T>
void LogEvent(const T& record) {
    LogRecord(ToJson(record, {.enumsByName = true}));
}

void SetUserProperties(const Analytics::USER_PROPERTIES& property);
void SetUserProperties(const std::string& name, const std::string& value);

/// `levelStartTime` is UTC.
void TrackLevelStart(int level);
void TrackLevelWin(int level, DateTime levelStartTime);
void TrackLevelFail(int level, int levelFailCount, DateTime levelStartTime);
void TrackLevelSkip(int level, int levelFailCount, DateTime levelStartTime);

/// Adds US dollars to the player's total spending, and reports which payer group the total falls in.
void LogIAP(float spent);
/// Call it after the purchase's success callback, which has counted the price of one unit.
void TrackIAP(const std::vector<PurchasedItem>& order);

void TrackAdAppOpen(const std::string& placement);
void TrackAdReward(const std::string& placement);
void TrackAdInterstitial(const std::string& placement);

} // namespace Tracker

} // namespace plum
