#pragma once

#include "engine/data/fields.h"

#include <string>

namespace plum {

/// The piggy bank; its rules are in `shop`. Times are UTC.
struct PiggyBankData {
    bool removed = false;
    bool enterPeriod = false;
    bool smashLvl5Flag = false;
    int level = 1;
    int gemCount = 0;
    /// Earned by won levels, and not yet put into the bank.
    int wonGems = 0;
    int missingCount = 0;
    std::string nextLevelAvailaibleTime;
    std::string periodExpireTime;
    std::string periodAvailableTime;

    FIELDS(PiggyBankData, removed, enterPeriod, smashLvl5Flag, level, gemCount, wonGems, missingCount,
           nextLevelAvailaibleTime, periodExpireTime, periodAvailableTime);
};

} // namespace plum
