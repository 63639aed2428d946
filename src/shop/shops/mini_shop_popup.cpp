#include "core/tables/prices.h"
#include "engine/graphics/label.h"
#include "shop/shops/bundle_pack.h"
#include "shop/shops/level_shop.h"

namespace plum {

/// The shop of the level screen: coins for an ad or for gems, and five boosters of a kind for money.
class PopupMiniShop : public LevelShopPopup {
    void OnStart() override {
        for (BundlePack* pack : Owner()->GetComponentsInChildren<BundlePack>()) {
            pack->Fill();
            pack->BuyEvent = [this](const BundlePack& pressed) { Buy(pressed); };
        }
        gemPriceText->SetNumber(Prices::Instance().gemPrices.miniShopCoins);
    }

    void Buy(const BundlePack& pack) {
        if (&pack == adPack) {
            BuyWithAd("minishop_buy_item_by_ads", pack.contents);
        } else if (&pack == gemPack) {
            BuyWithGems(Prices::Instance().gemPrices.miniShopCoins, pack.contents);
        } else {
            BuyWithMoney(pack.productId, pack.productId, pack.contents);
        }
    }

    Ref<BundlePack> adPack;
    Ref<BundlePack> gemPack;
    Ref<Label> gemPriceText;

    FIELDS_EXTENDING(PopupMiniShop, LevelShopPopup, adPack, gemPack, gemPriceText);
};

REGISTER_COMPONENT(PopupMiniShop);

} // namespace plum
