#include "shop/shops/buy_item_popup.h"

#include "core/tables/booster_table.h"
#include "core/tables/prices.h"
#include "core/text/localization.h"
#include "engine/graphics/image.h"
#include "engine/graphics/label.h"
#include "shop/shops/bundle_pack.h"
#include "shop/shops/level_boosters.h"

namespace plum {

REGISTER_COMPONENT(PopupBuyItem);

void PopupBuyItem::UpdateUsingItemKind(CashItem itemKind) {
    itemkind = itemKind;
    for (Image* icon : icons) {
        icon->sprite = Sprite(BoosterTable::Instance().SpriteOf(itemkind));
    }

    const LevelBoosters& level = Service<LevelBoosters>();
    nameItem->SetText(nameKeys.contains(itemkind) ? Localize(nameKeys[itemkind]) : level.NameOf(itemkind));
    priceItem->SetNumber(level.GemPriceOf(itemkind));
}

void PopupBuyItem::OnStart() {
    UpdateUsingItemKind(itemkind);
    gemOfferAmount->SetText(fmt::format("x{}", Prices::Instance().boostersForGems));
    adOfferAmount->SetText(fmt::format("x{}", Prices::Instance().boostersForAd));

    for (BundlePack* pack : Owner()->GetComponentsInChildren<BundlePack>()) {
        pack->Fill();
        pack->BuyEvent = [this](const BundlePack& pressed) {
            // The prefab lists hammers; the real booster replaces them.
            Rewards goods = pressed.contents;
            goods.at(0).type = RewardOf(itemkind);
            BuyWithMoney(pressed.productId, "popup_buy_item", goods);
        };
    }
}

void PopupBuyItem::OnBuyByGem() {
    BuyWithGems(Service<LevelBoosters>().GemPriceOf(itemkind),
                {{RewardOf(itemkind), Prices::Instance().boostersForGems}});
}

void PopupBuyItem::OnClickFreeAds() {
    BuyWithAd("buy_item_" + Service<LevelBoosters>().NameOf(itemkind),
              {{RewardOf(itemkind), Prices::Instance().boostersForAd}});
}

} // namespace plum
