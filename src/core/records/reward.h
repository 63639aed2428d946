#pragma once

#include "core/enums.h"
#include "engine/data/fields.h"

#include <vector>

namespace plum {

/// In data: {"type": "CurrencyCoin", "amount": 300}.
struct Reward {
    RewardType type = RewardType::CurrencyCoin;
    /// Seconds for the timed kinds.
    int amount = 0;

    bool operator==(const Reward&) const = default;

    FIELDS(Reward, type, amount);
};

using Rewards = std::vector<Reward>;

/// What a purchase for money will give. It is saved before the player pays, because the payment may complete
/// after the game was closed.
struct PurchaseNote {
    std::string productId;
    Rewards goods;
    /// The store has reported the purchase as failed. It may be paid all the same.
    bool hasFailed = false;

    FIELDS(PurchaseNote, productId, goods, hasFailed);
};

} // namespace plum
