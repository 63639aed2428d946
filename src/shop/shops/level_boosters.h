#pragma once

#include "engine/base/per_game.h"
#include "shop/rewards/rewards.h"

#include <string>

namespace plum {

/// What the shops inside a level need of that level. The level screen provides it.
class LevelBoosters {
public:
    virtual ~LevelBoosters() = default;

    /// In the player's language.
    virtual std::string NameOf(CashItem item) const = 0;
    /// Of a bundle of three.
    virtual int GemPriceOf(CashItem item) const = 0;
    /// Adds to the level's working copy of the count, and refreshes the booster's button. Does nothing while
    /// no level runs.
    virtual void AddToLevel(CashItem item, int count) = 0;
};

/// For boosters that were bought during a level and have been credited: hands them to that level as well.
/// Other kinds are passed over.
void HandToLevel(const Rewards& rewards);

} // namespace plum
