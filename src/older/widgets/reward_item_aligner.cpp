#include "older/widgets/reward_item_aligner.h"

#include "core/text/date_time.h"
#include "shop/rewards/reward_popup.h"

namespace plum {

REGISTER_COMPONENT(IRewardCollectPositionProvider);

RewardItemController* RewardItemAligner::Add(RewardType type, int count) {
    RewardItemController* item = RewardItemTable::Instance().Get(type);
    item->SetCount(type == RewardType::CurrencyStamina ? DateTimeUtility::ToHourMinuteSecond(count)
                                                       : fmt::format("x{}", count));
    (IsCurrencyReward(type) ? currencyRewards : playRewards).emplace_back(item);
    return item;
}

void RewardItemAligner::Align(float titleX, float titleY) const {
    AlignInRow(currencyRewards, titleX, titleY / 2);
    AlignInRow(playRewards, titleX, -titleY / 2);
}

std::vector<SceneObject*> RewardItemAligner::GetList() const {
    std::vector<SceneObject*> list;
    for (const auto* row : {&currencyRewards, &playRewards}) {
        for (const Ref<RewardItemController>& item : *row) {
            list.push_back(item->Owner());
        }
    }
    return list;
}

} // namespace plum
