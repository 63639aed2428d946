#pragma once

#include "shop/rewards/reward_item.h"

#include <vector>

namespace plum {

/// The reward screen's two rows of items without that screen. It only places them.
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

// Markers without members.

struct RewardData {};

class IRewardCollectPositionProvider : public Component {};

} // namespace plum
