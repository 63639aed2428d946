/*
 * Gives access to the progression data and finds the booster that unlocks at a given level.
 */
#include "core/tables/progression.h"

#include "engine/data/resources.h"

#include <algorithm>

namespace plum {

const Progression& Progression::Instance() {
    return Asset<Progression>();
}

std::optional<CashItem> Progression::BoosterUnlockedAt(int level) const {
    const auto found = std::ranges::find(boosters, level);
    if (found == boosters.end()) {
        return std::nullopt;
    }
    // The position is the enum's number: a level found at index 1 gives the `CashItem` numbered 1.
    // If two boosters share a level, the first is returned.
    return static_cast<CashItem>(found - boosters.begin());
}

} // namespace plum
