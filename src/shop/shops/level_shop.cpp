#include "shop/shops/level_shop.h"

#include "core/sound/audio.h"
#include "shop/rewards/reward_popup.h"
#include "shop/shops/level_boosters.h"
#include "shop/store/selling.h"
#include "ui/popup/popup_system.h"

namespace plum {

void LevelShopPopup::Show() {
    PlayStandardOpening();
    canClose = true;
}

void LevelShopPopup::BuyWithGems(int price, const Rewards& goods) {
    // The daily quests count the coins that are bought here, but not the gems that are spent.
    const auto grant = [&] {
        Trade({.goods = goods});
        HandToLevel(goods);
        Showing(goods)();
    };
    if (!Trade({.price = Gems(price), .grant = grant, .countsForQuests = false})) {
        OpenPopup(PopupType::PopupCoinStore);
    }
}

void LevelShopPopup::BuyWithAd(std::string placement, const Rewards& goods) {
    OfferForAd({.placement = std::move(placement), .goods = goods, .grant = Showing(goods)});
}

void LevelShopPopup::BuyWithMoney(std::string productId, std::string position, const Rewards& goods) {
    Sell({.productId = std::move(productId),
          .position = std::move(position),
          .goods = goods,
          .celebrate = Showing(goods),
          .playsSound = false});
}

std::function<void()> LevelShopPopup::Showing(const Rewards& goods) {
    const RewardPresentation presentation{.replacing = this, .counters = CounterUpdate::CountByAmount};
    return [goods, presentation] {
        AudioManager::Play_SFX(AudioClipId::Purchased);
        ShowRewards(goods, presentation);
    };
}

} // namespace plum
