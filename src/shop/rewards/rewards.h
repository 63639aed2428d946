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

/// "x5"; for the timed kinds "30m" or "2h", in the player's language.
std::string RewardAmountText(Reward reward);
/// "90m": never in hours.
std::string MinutesText(int seconds);

/// How the coin and gem counters show a reward: count up for a second, count up for one millisecond per unit,
/// or jump to the total.
NAMED_ENUM(CounterUpdate, Count, CountByAmount, Jump);

/// The callback that updates the currency bar when a credited reward lands. Empty for kinds that the bar does
/// not show.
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
