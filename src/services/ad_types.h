#pragma once

#include "engine/base/enum_names.h"

#include <cstdint>
#include <string>

namespace plum {

/// `OPENAD` is the app-open ad, `MREC` the medium rectangle.
NAMED_ENUM(AdFormat, OPENAD, BANNER, INTERSTITIAL, REWARDED, NATIVEAD, REWARDED_INTERSTITIAL, MREC,
           AUDIO_ICON);

NAMED_ENUM(AdPosition, Top, Bottom, TopLeft, TopRight, BottomLeft, BottomRight, Center);

/// What one impression earned, as the first network reports it.
struct AdValue {
    /// Millionths of the currency's unit.
    int64_t micros = 0;
    std::string currencyCode;
    std::string precision;
};

/// What the second network tells about one of its ads.
struct AdInfo {
    std::string adUnit;
    std::string adFormat;
    std::string networkName;
    std::string networkPlacement;
    std::string placement;
    std::string creativeIdentifier;
    std::string dspName;
    std::string waterfallName;
    std::string revenuePrecision;
    /// US dollars.
    double revenue = 0;
};

} // namespace plum
