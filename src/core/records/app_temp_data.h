#pragma once

#include "engine/base/per_game.h"

namespace plum {

/// Counters that are never saved.
struct AppTempData {
    /// Nothing enforces this limit.
    static constexpr int watch_ads_reward_3moves_limit = 3;

    static AppTempData& Current() { return PerGame<AppTempData>(); }

    /// Continues that were paid with an ad. A map level clears it when it starts.
    int watch_ads_reward_3moves_count = 0;
};

} // namespace plum
