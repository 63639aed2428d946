#include "shop/rewards/rewards.h"

#include "core/events.h"
#include "core/records/player_data.h"
#include "core/text/date_time.h"
#include "core/text/localization.h"
#include "engine/data/resources.h"

namespace plum {

namespace {

using enum RewardType;

bool IsLives(RewardType type) {
    return type == CurrencyStamina || type == CurrencyStaminaInf;
}

void UpdateCounter(Reward reward, CounterUpdate update) {
    if (update == CounterUpdate::Jump || IsLives(reward.type)) {
        TellCounter(reward.type);
        return;
    }

    const bool coins = reward.type == CurrencyCoin;
    CountUp countUp{coins ? PlayerData::Current().cointCount : PlayerData::Current().gemCount};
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

std::string RewardAmountText(Reward reward) {
    if (!IsTimedReward(reward.type)) {
        return fmt::format("x{}", reward.amount);
    }
    return reward.amount >= kSecondsPerHour ? Localize("reward_hours", reward.amount / kSecondsPerHour)
                                            : MinutesText(reward.amount);
}

std::string MinutesText(int seconds) {
    return Localize("reward_minutes", seconds / kSecondsPerMinute);
}

std::function<void()> CounterAction(Reward reward, CounterUpdate update) {
    if (!IsCurrencyReward(reward.type)) {
        return nullptr;
    }
    return [reward, update] { UpdateCounter(reward, update); };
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
