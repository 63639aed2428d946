#pragma once

#include "shop/rewards/reward_item.h"

#include <vector>

namespace plum {

/// Arranges reward items in two rows like the reward screen, but without a popup.
class RewardItemAligner {
public:
    RewardItemController* Add(RewardType type, int count);
    void Align(float titleX, float titleY) const;
    /// The currencies first.
    std::vector<SceneObject*> GetList() const;

private:
    std::vector<Ref<RewardItemController>> currencyRewards;
    std::vector<Ref<RewardItemController>> playRewards;
};

// Empty marker types.

struct RewardData {};

class IRewardCollectPositionProvider : public Component {};

} // namespace plum
