#pragma once

// Pacing of the ad after a won level, by level or play time. The server may send them; no rule reads them
// yet.

#include "engine/data/fields.h"

namespace plum {

NAMED_ENUM(Condition, LEVEL, TIME);

struct WinGameAdCondition {
    bool IsSatisfy(int level, double timePlay) const;

    Condition type = Condition::LEVEL;
    int levelStart = 0;
    /// -1 for no upper bound.
    int levelEnd = -1;
    double timePlayed = -1;

    FIELDS(WinGameAdCondition, type, levelStart, levelEnd, timePlayed);
};

struct WinGameAdConfig {
    WinGameAdCondition condition;
    int winGameAdType = 1;
    int winGameAdCount = 2;
    int winGameAdPeriod = 40;

    FIELDS(WinGameAdConfig, condition, winGameAdType, winGameAdCount, winGameAdPeriod);
};

struct WinGameAdConfigs {
    /// The first config whose condition is met, or else a default one.
    WinGameAdConfig GetCurrent(int level, double timePlay) const;

    std::optional<std::vector<WinGameAdConfig>> configs;

    FIELDS(WinGameAdConfigs, configs);
};

struct WinGameAdConfigTable {
    static constexpr auto kResource = "data/ads/win_game_ad_config.json";

    static const WinGameAdConfigTable& Instance();

    /// Logs the text to paste into the remote value "winGameAdConfigs".
    void GenerateJson() const;

    WinGameAdConfigs config;

    FIELDS(WinGameAdConfigTable, config);
};

} // namespace plum
