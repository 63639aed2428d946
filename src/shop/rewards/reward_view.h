#pragma once

#include "engine/scene/binding.h"
#include "shop/rewards/rewards.h"

namespace plum {

class Image;
class Label;

/// A reward's picture and amount on a card or a tile (style `reward`).
class RewardView : public Component {
public:
    void Show(Reward reward);

private:
    Ref<Image> icon;
    Ref<Label> amount;

    FIELDS(RewardView, icon, amount);
};

/// Clones the inactive `sample` once for each reward.
void ListRewards(RewardView* sample, const Rewards& rewards);

} // namespace plum
