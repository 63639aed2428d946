#include "core/sound/audio.h"
#include "decor/home/decor_progress.h"
#include "shop/rewards/reward_item.h"
#include "shop/rewards/reward_popup.h"
#include "shop/store/selling.h"

namespace plum {

/// The reward for a finished room, which an ad doubles. It is paid and marked as collected in one save. Until
/// then the home screen offers it at every start.
class PopupDecorCompletedReward : public PopupReward {
public:
    void Show() override;

private:
    void OnCollect() override;
    void BtnX2Reward();
    void Double();

    Rewards rewards;
    Ref<SceneObject> btnX2Reward;
    Ref<SceneObject> txtContinue;

    FIELDS_EXTENDING(PopupDecorCompletedReward, PopupReward, rewards, btnX2Reward, txtContinue);
    HANDLERS_EXTENDING(PopupReward, BtnX2Reward);

    /// One for each reward.
    Items icons;
    int multiplier = 1;
    bool collected = false;
};

REGISTER_COMPONENT(PopupDecorCompletedReward);

namespace {

constexpr float kCountSeconds = 1;

} // namespace

void PopupDecorCompletedReward::Show() {
    PopupReward::Show();
    if (!icons.empty()) {
        return;
    }

    for (const Reward& reward : rewards) {
        icons.emplace_back(AddReward(reward));
    }
    Align(1.7f, 0);
}

void PopupDecorCompletedReward::BtnX2Reward() {
    if (multiplier == 1 && canCollect) {
        const auto grant = [self = Ref(this), goods = rewards] {
            if (self && !self->collected) {
                self->Double();
            } else {
                Trade({.goods = goods});
            }
        };
        OfferForAd({.placement = "roomcomplete_x2reward", .grant = grant});
    }
}

void PopupDecorCompletedReward::Double() {
    multiplier = 2;
    btnX2Reward->SetActive(false);
    txtContinue->SetActive(false);
    After(kCountSeconds, [this] { txtContinue->SetActive(true); });
    AudioManager::Play_SFX(AudioClipId::DailyBonus);

    for (size_t index = 0; index < icons.size(); ++index) {
        const Reward reward = rewards[index];
        RewardItemController* icon = icons[index];
        TweenInt(
            icon, reward.amount, multiplier * reward.amount, kCountSeconds,
            [icon, type = reward.type](int amount) {
                // Always in minutes, or the last step would show "1h".
                icon->SetCount(IsTimedReward(type) ? MinutesText(amount) : RewardAmountText({type, amount}));
            });
    }
}

void PopupDecorCompletedReward::OnCollect() {
    collected = true;
    Rewards goods = rewards;
    for (Reward& reward : goods) {
        reward.amount *= multiplier;
    }
    Trade({.goods = goods, .grant = DecorProgressUtility::MarkRoomRewardCollected});
}

} // namespace plum
