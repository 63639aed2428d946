#include "shop/shops/level_shop.h"

#include "core/events.h"
#include "core/save/model.h"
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
    PlayerData& player = PlayerData::Current();
    if (player.gemCount < price) {
        OpenPopup(PopupType::PopupCoinStore);
        return;
    }

    // Not through AddGem: gems spent here do not count for the daily quests.
    player.gemCount -= price;
    Giving(goods)();
    Model::Instance().WriteRecord();
    GlobalEvents().NotifyEvent(GlobalEventId::GemChange, player.gemCount);
}

void LevelShopPopup::BuyWithAd(std::string placement, const Rewards& goods) {
    OfferForAd({.placement = std::move(placement), .grant = Giving(goods)});
}

void LevelShopPopup::BuyWithMoney(std::string productId, std::string position, const Rewards& goods) {
    Sell({.productId = std::move(productId),
          .position = std::move(position),
          .celebrate = Giving(goods),
          .playsSound = false});
}

std::function<void()> LevelShopPopup::Giving(const Rewards& goods) {
    const RewardPresentation presentation{.replacing = this, .counters = CounterUpdate::CountByAmount};
    return [goods, presentation] {
        Credit(goods);
        HandToLevel(goods);
        AudioManager::Play_SFX(AudioClipId::Purchased);
        ShowRewards(goods, presentation);
    };
}

} // namespace plum
