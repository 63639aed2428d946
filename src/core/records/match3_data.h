#pragma once

#include "core/enums.h"
#include "core/records/timed_period.h"

#include <string>
#include <vector>

namespace plum {

using HeadStartBoosterInfinity = TimedPeriod;

/// The player's level and boosters. A booster that has no counter counts 0, and adding to it does nothing.
struct PlayerMatch3Data {
    /// Far beyond what anybody plays, and far from overflowing.
    static constexpr int kHighestLevel = 99999;

    int GetIngameBoosterCount(BoosterType type) const;
    int GetHeadStartBoosterCount(HeadStartBoosterType type) const;
    /// Never below 0.
    void AddIngameBooster(BoosterType type, int count);
    void AddHeadStartBooster(HeadStartBoosterType type, int count);

    int GetInfinityRemainingTime(HeadStartBoosterType type);
    void AddHeadStartBoosterInfinity(HeadStartBoosterType type, int seconds);

    /// Fills in what a new record, or one of an older build, lacks.
    void Repair();

    /// The next level to play.
    int level = 1;
    /// Attempts at that level.
    int turnPlay = 0;
    std::vector<int> ingameBooster;
    std::vector<int> headStartBoosterCounts;
    std::vector<HeadStartBoosterInfinity> headStartBoosterInfinities;
    std::vector<bool> showTutorialStartBooster;
    std::vector<bool> showTutorialIngameBooster;
    std::string jewelPackId;
    std::vector<std::string> unlockedJewelPackIds;

    FIELDS(PlayerMatch3Data, level, turnPlay, ingameBooster, headStartBoosterCounts,
           headStartBoosterInfinities, showTutorialStartBooster, showTutorialIngameBooster, jewelPackId,
           unlockedJewelPackIds);
};

} // namespace plum
