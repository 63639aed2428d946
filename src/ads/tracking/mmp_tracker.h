#pragma once

#include "services/ad_types.h"
#include "services/analytics_services.h"

#include <string>

namespace plum {

struct PurchasedItem;

/// Sends events and revenue to the attribution service. Every event name gets the prefix "aj_".
namespace MMPTracker {

void LogEvent(const std::string& name, const EventParameters& parameters = {});

/// Reports the revenue of one unit of the item.
void LogIAPRevenue(const PurchasedItem& item);
/// Our share of a price, with at most five decimals and no leading or trailing zero: 0.99 gives ".6237".
std::string GetAppsflyerRevenue(double price);

// Ad revenue goes to analytics too.
void LogAdmobRevenue(const AdValue& value, const std::string& adUnitId, const std::string& adType);
void LogMaxRevenue(const AdInfo& info);

/// Adds to the player's lifetime ad revenue and returns the total.
double LogAdLtv(double revenue);

} // namespace MMPTracker

} // namespace plum
