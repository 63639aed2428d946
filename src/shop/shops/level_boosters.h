#pragma once

#include "engine/base/per_game.h"
#include "shop/rewards/rewards.h"

#include <string>

namespace plum {

/// What the in-level shops need from the running level. The level screen implements it.
class LevelBoosters {
public:
    virtual ~LevelBoosters() = default;

    /// In the player's language.
    virtual std::string NameOf(CashItem item) const = 0;
    /// The price of one bundle of boosters.
    virtual int GemPriceOf(CashItem item) const = 0;
    /// Adds to the level's working copy of the count, and refreshes the booster's button. Does nothing while
    /// no level runs.
    virtual void AddToLevel(CashItem item, int count) = 0;
};

/// Adds boosters that are already credited to the running level's own counts too. Other rewards are ignored.
void HandToLevel(const Rewards& rewards);

} // namespace plum
