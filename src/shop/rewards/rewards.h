#pragma once

#include "core/ledger.h"
#include "engine/graphics/sprite.h"

#include <functional>
#include <map>
#include <string>

namespace plum {

/// Coins, gems and both kinds of lives.
bool IsCurrencyReward(RewardType type);
bool IsTimedReward(RewardType type);
RewardType RewardOf(CashItem item);

/// "x5"; for the timed kinds "30m" or "2h".
std::string RewardAmountText(Reward reward);

/// How the coin and gem counters take a reward: counting for a second, counting for as many milliseconds as
/// the amount, or at once.
NAMED_ENUM(CounterUpdate, Count, CountByAmount, Jump);

/// What tells the currency bar that a credited reward has landed; empty for a kind that it does not show.
std::function<void()> CounterAction(Reward reward, CounterUpdate update = CounterUpdate::Count);

/// The picture of each kind of reward.
struct RewardSpriteTable {
    static constexpr auto kResource = "data/shop/reward_sprites";

    static const RewardSpriteTable& Instance();
    /// A kind without a row is logged and has no picture.
    Sprite Get(RewardType key) const;

    std::map<RewardType, Sprite> data;

    FIELDS(RewardSpriteTable, data);
};

} // namespace plum
