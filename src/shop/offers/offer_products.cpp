#include "shop/offers/offer_products.h"

#include "ads/advertisement_manager.h"
#include "core/platform/remote_config.h"
#include "core/records/player_data.h"
#include "shop/gifts/gift_rules.h"
#include "shop/gifts/gift_table.h"
#include "shop/offers/piggy_bank.h"
#include "shop/offers/timed_packs.h"
#include "shop/store/product_table.h"

namespace plum {

std::optional<Rewards> GoodsOfProduct(const std::string& productId) {
    if (productId == kNoAdsProduct) {
        return Rewards();
    }
    if (productId == kSeasonPassProduct) {
        // For a new player, its season would end before they can use it.
        const int unlockLevel = GameRemoteConfigHandler::Instance().levelUnlockSeasonPass;
        return PlayerData::GetLevel() >= unlockLevel ? std::optional(Rewards()) : std::nullopt;
    }
    if (const TimedPack* pack = TimedPack::SoldAs(productId)) {
        return pack->contents;
    }
    if (const std::optional<int> level = PiggyBankUtility::LevelOfProduct(productId)) {
        // The gem count at the purchase is unknown, so the player gets the maximum.
        return Rewards{{RewardType::CurrencyGem, PiggyBankUtility::GetSmashRange(*level).max}};
    }
    for (const FreeGemAdsDataPack& gift : GiftTable::Instance().ladder) {
        if (gift.bundleId == productId) {
            return Rewards{gift.reward};
        }
    }

    const ProductDefinition* product = GetProductDefinition(productId);
    return product && !product->goods.empty() ? std::optional(product->goods) : std::nullopt;
}

bool IsOwned(const std::string& productId) {
    const PlayerData& player = PlayerData::Current();
    const TimedPack* pack = TimedPack::SoldAs(productId);
    return pack ? pack->IsPurchased(player) : player.noAds;
}

void EndOfferOfProduct(const std::string& productId) {
    PlayerData& player = PlayerData::Current();
    const TimedPack* pack = TimedPack::SoldAs(productId);
    if (pack) {
        pack->MarkPurchased(player);
    }
    if (productId == kNoAdsProduct || (pack && pack->removesAds)) {
        player.noAds = true;
        Ads().HideBannerAd();
        // A late payment may find the card of a level open.
        Ads().HideMrecAd();
    }
    if (const std::optional<int> level = PiggyBankUtility::LevelOfProduct(productId)) {
        PiggyBankUtility::SmashSoldAt(*level);
    }
    if (GiftTable::Instance().LadderStep(FreeGemAdsUtility::GetRewardCounter()).bundleId == productId) {
        FreeGemAdsUtility::IncreaseFreeGemAdCounter();
    }
}

} // namespace plum
