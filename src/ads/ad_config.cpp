#include "ads/ad_config.h"

#include "core/util/logger.h"
#include "engine/base/lists.h"

#include <algorithm>

namespace plum {

bool AdNetworkConfig::Has(std::string_view key) const {
    return Contains(config, key, &KeyValueConfig::key);
}

std::optional<std::string> AdNetworkConfig::Get(std::string_view key) const {
    const auto entry = std::ranges::find(config, key, &KeyValueConfig::key);
    return entry != config.end() ? entry->value : std::nullopt;
}

std::string AdNetworkConfig::Get(std::string_view key, std::string defaultValue) const {
    return Get(key).value_or(std::move(defaultValue));
}

const AdPriority& AdConfig::GetPriority(AdFormat adFormat) const {
    const auto own = std::ranges::find(adFormatPriority, adFormat, &AdFormatPriority::adFormat);
    return own != adFormatPriority.end() ? own->adPriority : adPriority;
}

const AdNetworkConfig* AdConfig::GetConfig(AdNetwork adNetwork) const {
    return FindBy(adNetworkConfig, adNetwork, &AdNetworkConfig::adNetwork);
}

AdItemsByFormat AdConfig::EnabledItems() const {
    AdItemsByFormat byFormat;
    for (const AdNetworkItem& item : adConfig) {
        if (item.enable) {
            byFormat[item.adFormat].push_back(item);
        }
    }
    return byFormat;
}

AdItemsByFormat AdConfig::ItemsByPriority() const {
    AdItemsByFormat byFormat = EnabledItems();
    for (auto& [format, items] : byFormat) {
        const std::vector<AdNetwork> order = GetPriority(format).value_or(std::vector<AdNetwork>());
        std::ranges::stable_sort(items, {}, [&order](const AdNetworkItem& item) {
            const auto place = std::ranges::find(order, item.adNetwork);
            return place != order.end() ? place - order.begin() : -1;
        });
    }
    return byFormat;
}

void AdConfigTable::GenerateJson() const {
    Logger::Error(ToJson(adConfig).Dump());
}

} // namespace plum
