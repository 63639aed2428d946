#pragma once

#include "core/enums.h"
#include "core/records/timed_period.h"

#include <string>
#include <vector>

namespace plum {

using HeadStartBoosterInfinity = TimedPeriod;

/// What won levels have earned and not yet paid. The win popup pays it, or else the next start.
struct WinBonus {
    int coins = 0;
    int gems = 0;

    FIELDS(WinBonus, coins, gems);
};

/// The player's level and boosters. For a booster without an entry, the count is 0 and adding does nothing.
struct PlayerMatch3Data {
    /// Higher than any player will reach, and low enough not to overflow.
    static constexpr int kHighestLevel = 99999;

    int GetIngameBoosterCount(BoosterType type) const;
    int GetHeadStartBoosterCount(HeadStartBoosterType type) const;
    /// The count never goes below 0.
    void AddIngameBooster(BoosterType type, int count);
    void AddHeadStartBooster(HeadStartBoosterType type, int count);

    int GetInfinityRemainingTime(HeadStartBoosterType type);
    void AddHeadStartBoosterInfinity(HeadStartBoosterType type, int seconds);

    /// Fills in what is missing for a new player, or in a save from an earlier version.
    void Repair();

    /// The next level to play.
    int level = 1;
    /// Attempts at that level.
    int turnPlay = 0;
    WinBonus winBonus;
    std::vector<int> ingameBooster;
    std::vector<int> headStartBoosterCounts;
    std::vector<HeadStartBoosterInfinity> headStartBoosterInfinities;
    std::vector<bool> showTutorialStartBooster;
    std::vector<bool> showTutorialIngameBooster;
    std::string jewelPackId;
    std::vector<std::string> unlockedJewelPackIds;

    FIELDS(PlayerMatch3Data, level, turnPlay, winBonus, ingameBooster, headStartBoosterCounts,
           headStartBoosterInfinities, showTutorialStartBooster, showTutorialIngameBooster, jewelPackId,
           unlockedJewelPackIds);
};

} // namespace plum
