#include "shop/buttons/contactus_button.h"

#include "engine/base/event.h"
#include "engine/data/preferences.h"
#include "shop/rewards/rewards.h"
#include "ui/effects/collect_particles.h"

namespace plum {

REGISTER_COMPONENT(ContactusButton);

namespace {

constexpr auto kPaidKey = "LikeFanpage";
constexpr Reward kReward{RewardType::CurrencyCoin, 500};

} // namespace

void ContactusButton::StatusUpdate() {
    Owner()->SetActive(!PlayerPreferences().HasKey(kPaidKey));
}

void ContactusButton::PlayCollectCoin() {
    if (!PlayerPreferences().HasKey(kPaidKey)) {
        StartRoutine(PayReward());
        PlayerPreferences().SetInt(kPaidKey, 1);
    }
}

Routine ContactusButton::PayReward() {
    co_await Seconds(0.25f);
    Trade({.goods = {kReward}});
    collectParticles->Play();

    co_await Seconds(0.5f);
    Invoke(CounterAction(kReward));
    StatusUpdate();
}

} // namespace plum
