#include "ads/tracking/mmp_tracker.h"

#include "ads/tracking/kq_tracker.h"
#include "ads/tracking/tracker.h"
#include "engine/base/log.h"
#include "engine/base/per_game.h"
#include "engine/data/preferences.h"

#include <cmath>

namespace plum::MMPTracker {

namespace {

const std::string kTokenPrefix = "aj_";

void TrackAdRevenue(const AttributionService::AdRevenue& revenue) {
    Guarded("attribution", [&] { Service<AttributionService>().TrackAdRevenue(revenue); });
}

} // namespace

void LogEvent(const std::string& name, const EventParameters& parameters) {
    EventParameters prefixed;
    for (const auto& [key, value] : parameters) {
        prefixed.emplace_back(kTokenPrefix + key, value);
    }
    Guarded("attribution", [&] { Service<AttributionService>().TrackEvent(kTokenPrefix + name, prefixed); });
}

void LogIAPRevenue(const PurchasedItem& item) {
    const EventParameters parameters{
        {"content_id", item.productId},
        {"quantity", "1"},
        {"currency", item.currencyCode},
        {"purchase_price", GetAppsflyerRevenue(item.localizedPrice)},
    };
    LogEvent("purchase", parameters);
}

std::string GetAppsflyerRevenue(double price) {
    // Integer arithmetic avoids rounding errors in the last digit.
    constexpr int64_t kSharePercent = 63;
    constexpr int64_t kStepsPerUnit = 100'000;
    const int64_t steps = (std::llround(price * kStepsPerUnit) * kSharePercent + 50) / 100;

    std::string text = fmt::format("{}.{:05}", steps / kStepsPerUnit, steps % kStepsPerUnit);
    text.erase(text.find_last_not_of('0') + 1);
    text.erase(0, text.find_first_not_of('0'));
    if (text.ends_with('.')) {
        text.pop_back();
    }
    return text;
}

void LogAdmobRevenue(const AdValue& value, const std::string& adUnitId, const std::string& adType) {
    const double revenue = static_cast<float>(value.micros) * 0.000001f;
    TrackAdRevenue({.source = "admob_sdk", .revenue = revenue, .currency = value.currencyCode});

    const EventParameters impression{
        {"ad_platform", "admob"}, {"ad_format", adType},      {"currency", value.currencyCode},
        {"value", revenue},       {"ad_unit_name", adUnitId}, {"ad_unit_id", adUnitId},
        {"ad_source", "admob"},   {"placement", adType},      {"revenue_precision", value.precision},
    };
    KQTracker::LogEvent("ad_impression", impression);
}

void LogMaxRevenue(const AdInfo& info) {
    const EventParameters impression{
        {"ad_platform", "Applovin"},
        {"ad_format", info.adFormat},
        {"currency", "USD"},
        {"value", info.revenue},
        {"ad_unit_name", info.adUnit},
        {"ad_unit_id", info.adUnit},
        {"ad_source", info.networkName},
        {"placement", info.placement},
        {"network_placement", info.networkPlacement},
        {"revenue_precision", info.revenuePrecision},
        {"creative_identifier", info.creativeIdentifier},
        {"dsp_name", info.dspName},
        {"waterfall_info_name", info.waterfallName},
    };
    KQTracker::LogEvent("ad_impression", impression);

    TrackAdRevenue({
        .source = "applovin_max_sdk",
        .revenue = info.revenue,
        .currency = "USD",
        .network = info.networkName,
        .adUnit = info.adUnit,
        .placement = info.placement,
    });
}

double LogAdLtv(double revenue) {
    const double total = PlayerPreferences().GetFloat("adLtv") + revenue;
    PlayerPreferences().SetFloat("adLtv", static_cast<float>(total));
    return total;
}

} // namespace plum::MMPTracker
