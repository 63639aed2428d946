#pragma once

#include "services/ad_types.h"
#include "services/analytics_services.h"

#include <string>

namespace plum {

struct PurchasedItem;

/// Events and revenue for the attribution service, which knows every name with "aj_" in front.
namespace MMPTracker {

void LogEvent(const std::string& name, const EventParameters& parameters = {});

/// One unit of the item.
void LogIAPRevenue(const PurchasedItem& item);
/// Our share of a price, with at most five decimals and no needless zero: 0.99 gives ".6237".
std::string GetAppsflyerRevenue(double price);

// Ad revenue goes to analytics too. Without a value or an info nothing is sent.
void LogAdmobRevenue(const AdValue* value, const std::string& adUnitId, const std::string& adType);
void LogMaxRevenue(const AdInfo* info);

/// Adds to the ad revenue of this player's lifetime, and gives the total.
double LogAdLtv(double revenue);

} // namespace MMPTracker

} // namespace plum
