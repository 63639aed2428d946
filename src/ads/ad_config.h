#pragma once

// Which network serves which format, in which order, and under which unit ids.

#include "engine/data/fields.h"
#include "services/ad_types.h"

namespace plum {

/// `MOCKUP` is the in-house native ad. `ALL` is never configured: it asks a manager to load every network.
NAMED_ENUM(AdNetwork, ADMOB, MAX, META, LEVELPLAY, ODEEO, MOCKUP = 20, ALL = 21);
NAMED_ENUM(Platform, ANDROID, IOS);

/// The networks in the order they are tried. Unlike an empty list, a missing list switches no network off.
using AdPriority = std::optional<std::vector<AdNetwork>>;

/// One network's ad units for one format.
struct AdNetworkItem {
    bool enable = true;
    AdNetwork adNetwork = AdNetwork::ADMOB;
    AdFormat adFormat = AdFormat::OPENAD;
    Platform platform = Platform::ANDROID;
    std::vector<std::string> adUnitIds;

    FIELDS(AdNetworkItem, enable, adNetwork, adFormat, platform, adUnitIds);
};

using AdNetworkItems = std::vector<AdNetworkItem>;
using AdItemsByFormat = std::map<AdFormat, AdNetworkItems>;

struct AdFormatPriority {
    AdFormat adFormat = AdFormat::OPENAD;
    AdPriority adPriority;

    FIELDS(AdFormatPriority, adFormat, adPriority);
};

struct KeyValueConfig {
    std::string key;
    std::optional<std::string> value;

    FIELDS(KeyValueConfig, key, value);
};

/// Extra key-value settings for one network's adapter.
struct AdNetworkConfig {
    bool Has(std::string_view key) const;
    std::optional<std::string> Get(std::string_view key) const;
    std::string Get(std::string_view key, std::string defaultValue) const;

    AdNetwork adNetwork = AdNetwork::ADMOB;
    std::vector<KeyValueConfig> config;

    FIELDS(AdNetworkConfig, adNetwork, config);
};

struct AdConfig {
    static constexpr bool kEnumsByName = true;

    const AdPriority& GetPriority(AdFormat adFormat) const;
    const AdNetworkConfig* GetConfig(AdNetwork adNetwork) const;
    /// The enabled entries, in the order they are written.
    AdItemsByFormat EnabledItems() const;
    /// The enabled entries, in the order they are tried. Networks missing from the priority list come first.
    AdItemsByFormat ItemsByPriority() const;

    /// The order for formats that have none of their own. Only the networks in this list are enabled.
    AdPriority adPriority;
    std::vector<AdFormatPriority> adFormatPriority;
    std::vector<AdNetworkConfig> adNetworkConfig;
    AdNetworkItems adConfig;

    FIELDS(AdConfig, adPriority, adFormatPriority, adNetworkConfig, adConfig);
};

/// The built-in configuration, in use until the server sends another.
struct AdConfigTable {
    static constexpr auto kResource = "data/ads/ad_config.json";

    AdItemsByFormat GetDictionary() const { return adConfig.EnabledItems(); }

    /// Logs the text to paste into the remote value "adConfig".
    void GenerateJson() const;

    AdConfig adConfig;

    FIELDS(AdConfigTable, adConfig);
};

} // namespace plum
