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

} // namespace plum
