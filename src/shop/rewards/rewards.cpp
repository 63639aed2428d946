#include "shop/rewards/rewards.h"

#include "core/events.h"
#include "core/records/player_data.h"
#include "core/text/date_time.h"
#include "engine/data/resources.h"

namespace plum {

namespace {

using enum RewardType;

/// The member of `Booster` that stands as far from its first as `type` does from `first`.
template <class Booster>
Booster Counterpart(RewardType type, RewardType first) {
    return static_cast<Booster>(static_cast<int>(type) - static_cast<int>(first));
}

void TellCounter(Reward reward, CounterUpdate update) {
    const PlayerData& player = PlayerData::Current();
    const bool coins = reward.type == CurrencyCoin;
    const int total = coins ? player.cointCount : player.gemCount;

    if (update == CounterUpdate::Jump) {
        GlobalEvents().NotifyEvent(coins ? GlobalEventId::CoinChange : GlobalEventId::GemChange, total);
        return;
    }

    CountUp countUp{total};
    if (update == CounterUpdate::CountByAmount) {
        countUp.milliseconds = reward.amount;
    }
    GlobalEvents().NotifyEvent(coins ? GlobalEventId::CoinAnimChange : GlobalEventId::GemAnimChange, countUp);
}

} // namespace

bool IsCurrencyReward(RewardType type) {
    return type <= CurrencyStaminaInf;
}

bool IsTimedReward(RewardType type) {
    return type == CurrencyStaminaInf ||
           (type >= HeadStartBoosterMoveInfi && type <= HeadStartBoosterBombInfi);
}

RewardType RewardOf(CashItem item) {
    return static_cast<RewardType>(static_cast<int>(IngameBoosterHammer) + static_cast<int>(item));
}

void Credit(Reward reward) {
    PlayerData& player = PlayerData::Current();
    const auto [type, amount] = reward;

    switch (type) {
    case CurrencyCoin: player.AddCoin(amount); break;
    case CurrencyGem: player.AddGem(amount); break;
    case CurrencyStamina: player.AddStamina(amount); break;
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

void Credit(const Rewards& rewards) {
    for (const Reward& reward : rewards) {
        Credit(reward);
    }
}

std::string RewardAmountText(Reward reward) {
    if (!IsTimedReward(reward.type)) {
        return fmt::format("x{}", reward.amount);
    }
    return reward.amount >= kSecondsPerHour ? fmt::format("{}h", reward.amount / kSecondsPerHour)
                                            : fmt::format("{}m", reward.amount / kSecondsPerMinute);
}

std::function<void()> CounterAction(Reward reward, CounterUpdate update) {
    if (reward.type == CurrencyCoin || reward.type == CurrencyGem) {
        return [reward, update] { TellCounter(reward, update); };
    }
    if (IsCurrencyReward(reward.type)) {
        return [] { GlobalEvents().NotifyEvent(GlobalEventId::StaminaChange); };
    }
    return nullptr;
}

const RewardSpriteTable& RewardSpriteTable::Instance() {
    return Asset<RewardSpriteTable>();
}

Sprite RewardSpriteTable::Get(RewardType key) const {
    const auto row = data.find(key);
    if (row == data.end()) {
        LogError("{} has no picture for {}", kResource, EnumName(key));
        return {};
    }
    return row->second;
}

} // namespace plum
