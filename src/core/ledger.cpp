#include "core/ledger.h"

#include "core/events.h"
#include "core/save/model.h"
#include "engine/base/log.h"

#include <algorithm>
#include <optional>
#include <utility>

namespace plum {

namespace {

using enum RewardType;

struct LedgerState {
    /// A `ChangeAndSave` is running, and will save when it ends.
    bool saveIsComing = false;
};

/// Converts a reward type to the matching `Booster`. `first` is the reward type of the first booster.
template <class Booster>
Booster Counterpart(RewardType type, RewardType first) {
    return static_cast<Booster>(static_cast<int>(type) - static_cast<int>(first));
}

template <class Booster>
RewardType RewardAfter(RewardType first, Booster booster) {
    return static_cast<RewardType>(static_cast<int>(first) + static_cast<int>(booster));
}

void Credit(PlayerData& player, Reward reward) {
    const auto [type, amount] = reward;

    switch (type) {
    case CurrencyCoin: player.AddCoin(amount); break;
    case CurrencyGem: player.AddGem(amount); break;
    case CurrencyStamina:
        if (amount > 0) {
            // First, or a clock that was set back would take the new lives away.
            player.stamina.AddEarned();
        }
        player.AddStamina(amount);
        break;
    case CurrencyStaminaInf: player.stamina.AddInfinity(amount); break;
    case IngameBoosterHammer:
    case IngameBoosterBomb:
    case IngameBoosterLighting:
        player.match3Data.AddIngameBooster(Counterpart<BoosterType>(type, IngameBoosterHammer), amount);
        break;
    case freeSpinTicket: player.spinCount += amount; break;
    case HeadStartBoosterMove:
    case HeadStartBoosterRocket:
    case HeadStartBoosterBomb:
        player.match3Data.AddHeadStartBooster(Counterpart<HeadStartBoosterType>(type, HeadStartBoosterMove),
                                              amount);
        break;
    case HeadStartBoosterMoveInfi:
    case HeadStartBoosterRocketInfi:
    case HeadStartBoosterBombInfi:
        player.match3Data.AddHeadStartBoosterInfinity(
            Counterpart<HeadStartBoosterType>(type, HeadStartBoosterMoveInfi), amount);
        break;
    case IngameBoosterShuffle:
    case seasonPassTicket:
    case collectorItem: break;
    }
}

void Apply(PlayerData& player, Reward change, bool countsForQuests) {
    if (!countsForQuests && change.type == CurrencyCoin) {
        player.cointCount = ChangedBalance(player.cointCount, change.amount);
    } else if (!countsForQuests && change.type == CurrencyGem) {
        player.gemCount = ChangedBalance(player.gemCount, change.amount);
    } else {
        Credit(player, change);
    }
}

/// The price as a negative reward; empty when it is free.
std::optional<Reward> PaymentOf(const Currency& price) {
    switch (price.type) {
    case CurrencyType::Coin: return Reward{CurrencyCoin, -price.value};
    case CurrencyType::Gem: return Reward{CurrencyGem, -price.value};
    default: return std::nullopt;
    }
}

void UseUp(RewardType kind) {
    Trade({.goods = {{kind, -1}}, .saves = false});
}

} // namespace

bool Trade(const Deal& deal) {
    if (!CanAfford(deal.price)) {
        return false;
    }

    PlayerData& player = PlayerData::Current();
    const std::optional<Reward> payment = PaymentOf(deal.price);
    const auto apply = [&](const Reward& change) {
        // A balance changes before its listeners are told. If one throws, the rest of the deal still follows.
        Guarded("a listener of the ledger", [&] { Apply(player, change, deal.countsForQuests); });
    };
    const auto change = [&] {
        if (payment) {
            apply(*payment);
        }
        std::ranges::for_each(deal.goods, apply);
        Invoke(deal.grant);
    };
    if (deal.saves) {
        ChangeAndSave(change);
    } else {
        change();
    }

    if (payment) {
        TellCounter(payment->type);
    }
    if (deal.tell == Tell::PriceAndGoods) {
        for (const Reward& reward : deal.goods) {
            TellCounter(reward.type);
        }
    }
    return true;
}

bool CanAfford(const Currency& price) {
    const PlayerData& player = PlayerData::Current();
    switch (price.type) {
    case CurrencyType::Coin: return player.cointCount >= price.value;
    case CurrencyType::Gem: return player.gemCount >= price.value;
    default: return true;
    }
}

void LoseLife() {
    UseUp(CurrencyStamina);
}

void UseUpBooster(BoosterType booster) {
    UseUp(RewardOf(booster));
}

void UseUpBooster(HeadStartBoosterType booster) {
    UseUp(RewardOf(booster));
}

void PayWinBonus() {
    WinBonus& owed = PlayerData::Current().match3Data.winBonus;
    if (owed.coins == 0 && owed.gems == 0) {
        return;
    }

    ChangeAndSave([&owed] {
        const WinBonus bonus = std::exchange(owed, {});
        Trade(
            {.goods = {{CurrencyCoin, bonus.coins}, {CurrencyGem, bonus.gems}}, .tell = Tell::PriceAndGoods});
    });
}

RewardType RewardOf(BoosterType booster) {
    return RewardAfter(IngameBoosterHammer, booster);
}

RewardType RewardOf(HeadStartBoosterType booster) {
    return RewardAfter(HeadStartBoosterMove, booster);
}

bool ChangeAndSave(const std::function<void()>& change) {
    bool& saveIsComing = PerGame<LedgerState>().saveIsComing;
    const bool isNested = std::exchange(saveIsComing, true);
    Guarded("changing the player data", change);
    saveIsComing = isNested;

    return isNested || Model::Instance().WriteRecord();
}

void TellCounter(RewardType kind) {
    const PlayerData& player = PlayerData::Current();
    Guarded("a counter of the ledger", [&] {
        if (kind == CurrencyCoin) {
            GlobalEvents().NotifyEvent(GlobalEventId::CoinChange, player.cointCount);
        } else if (kind == CurrencyGem) {
            GlobalEvents().NotifyEvent(GlobalEventId::GemChange, player.gemCount);
        } else if (kind == CurrencyStamina || kind == CurrencyStaminaInf) {
            GlobalEvents().NotifyEvent(GlobalEventId::StaminaChange);
        }
    });
}

} // namespace plum
