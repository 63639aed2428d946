#pragma once

// The one place where the player's coins, gems, lives and boosters change.

#include "core/records/design_item_data.h"
#include "core/records/reward.h"

#include <functional>

namespace plum {

/// Which on-screen counters show their new totals immediately after a deal.
enum class Tell {
    /// Only the counter of the price. The goods fly to their counters and update them on landing.
    Price,
    PriceAndGoods
};

/// A purchase, a gift or a loss.
struct Deal {
    /// Only a price in coins or gems is charged.
    Currency price{CurrencyType::None};
    /// A negative amount takes away. Season-pass points and collector items are counted by their own events.
    Rewards goods{};
    /// Any other change to the player data that belongs to this deal. It is saved together with price and
    /// goods.
    std::function<void()> grant{};

    Tell tell = Tell::Price;
    /// If false, the daily quests and the gem milestone do not count these coins and gems.
    bool countsForQuests = true;
    /// If false, the change is written by the next save.
    bool saves = true;
};

/// Pays, grants, saves and updates the counters, in that order. False, with nothing changed, when the player
/// cannot afford the price:
///
///     if (!Trade({.price = Gems(50), .goods = {{RewardType::CurrencyStamina, 5}}})) {
///         OpenPopup(PopupType::PopupGemStore);
///     }
bool Trade(const Deal& deal);

inline Currency Gems(int count) {
    return {CurrencyType::Gem, count};
}

bool CanAfford(const Currency& price);

// What a level uses up. These are not saved at once, so a crash in the middle of a level gives them back.

void LoseLife();
void UseUpBooster(BoosterType booster);
void UseUpBooster(HeadStartBoosterType booster);

/// Pays the coins and gems that won levels still owe. Calling it again pays nothing.
void PayWinBonus();

RewardType RewardOf(BoosterType booster);
RewardType RewardOf(HeadStartBoosterType booster);

/// Runs `change` and then saves once, however many deals it makes. False when the file could not be written.
bool ChangeAndSave(const std::function<void()>& change);

/// Makes the on-screen counter of coins, gems or lives show the current total. Does nothing for other kinds.
void TellCounter(RewardType kind);

} // namespace plum
