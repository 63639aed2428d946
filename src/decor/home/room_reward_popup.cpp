#include "core/sound/audio.h"
#include "decor/home/decor_progress.h"
#include "shop/rewards/reward_item.h"
#include "shop/rewards/reward_popup.h"
#include "shop/store/selling.h"

namespace plum {

/// The reward for a finished room, which an ad doubles. It is paid on collect, or already with the ad, and
/// marked as collected in the same save. Until then the home screen offers it at every start.
class PopupDecorCompletedReward : public PopupReward {
public:
    void Show() override;

private:
    void OnCollect() override { PayOnce(); }

    void PayOnce();
    void BtnX2Reward();
    void Double();

    Rewards rewards;
    Ref<SceneObject> btnX2Reward;
    Ref<SceneObject> txtContinue;

    FIELDS_EXTENDING(PopupDecorCompletedReward, PopupReward, rewards, btnX2Reward, txtContinue);
    HANDLERS_EXTENDING(PopupReward, BtnX2Reward);

    /// One for each reward.
    Items icons;
    bool isPaid = false;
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
    if (!isPaid && canCollect) {
        const auto grant = [self = Ref(this), goods = rewards] {
            if (self && !self->isPaid) {
                Trade({.goods = goods});
                self->Double();
            } else {
                // The player has collected the single reward, so nothing flies to the counters any more.
                Trade({.goods = goods, .tell = Tell::PriceAndGoods});
            }
        };
        OfferForAd({.placement = "roomcomplete_x2reward", .grant = grant});
    }
}

void PopupDecorCompletedReward::Double() {
    // Now, because the game may end before the player collects.
    PayOnce();
    btnX2Reward->SetActive(false);
    txtContinue->SetActive(false);
    After(kCountSeconds, [this] { txtContinue->SetActive(true); });
    AudioManager::Play_SFX(AudioClipId::DailyBonus);

    for (size_t index = 0; index < icons.size(); ++index) {
        const Reward reward = rewards[index];
        RewardItemController* icon = icons[index];
        TweenInt(
            icon, reward.amount, 2 * reward.amount, kCountSeconds, [icon, type = reward.type](int amount) {
                // Always in minutes, or the last step would show "1h".
                icon->SetCount(IsTimedReward(type) ? MinutesText(amount) : RewardAmountText({type, amount}));
            });
    }
}

void PopupDecorCompletedReward::PayOnce() {
    if (!std::exchange(isPaid, true)) {
        Trade({.goods = rewards, .grant = DecorProgressUtility::MarkRoomRewardCollected});
    }
}

} // namespace plum
