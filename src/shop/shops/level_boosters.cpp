#include "shop/shops/level_boosters.h"

#include "core/events.h"

namespace plum {

void HandToLevel(const Rewards& rewards) {
    for (const Reward& reward : rewards) {
        const int index = static_cast<int>(reward.type) - static_cast<int>(RewardType::IngameBoosterHammer);
        if (index < 0 || index > static_cast<int>(CashItem::ExtraMove)) {
            continue;
        }

        GlobalEvents().NotifyEvent(
            static_cast<GlobalEventId>(static_cast<int>(GlobalEventId::HammerChange) + index));
        if (LevelBoosters* level = FindService<LevelBoosters>()) {
            level->AddToLevel(static_cast<CashItem>(index), reward.amount);
        }
    }
}

} // namespace plum
