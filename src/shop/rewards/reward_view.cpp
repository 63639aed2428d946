#include "shop/rewards/reward_view.h"

#include "engine/graphics/image.h"
#include "engine/graphics/label.h"
#include "engine/scene/prefab.h"

namespace plum {

REGISTER_COMPONENT(RewardView);

void RewardView::Show(Reward reward) {
    icon->sprite = RewardSpriteTable::Instance().Get(reward.type);
    amount->SetText(RewardAmountText(reward));
}

void ListRewards(RewardView* sample, const Rewards& rewards) {
    for (const Reward& reward : rewards) {
        Clone(sample)->Show(reward);
    }
}

} // namespace plum
