#pragma once

#include "shop/shops/level_shop.h"

#include <map>
#include <vector>

namespace plum {

class Image;
class Label;

/// Sells the booster that has run out in a level: three for gems, one for an ad, or a pack with coins.
class PopupBuyItem : public LevelShopPopup {
public:
    /// For the opener to call right after opening.
    void UpdateUsingItemKind(CashItem itemKind);

private:
    void OnStart() override;

    void OnBuyByGem();
    void OnClickFreeAds();

    Ref<Label> priceItem;
    Ref<Label> nameItem;
    Ref<Label> gemOfferAmount;
    Ref<Label> adOfferAmount;
    /// Text keys for the names. The level's own name table covers only half of the game's languages.
    std::map<CashItem, std::string> nameKeys;
    std::vector<Ref<Image>> icons;

    FIELDS_EXTENDING(PopupBuyItem, LevelShopPopup, priceItem, nameItem, gemOfferAmount, adOfferAmount,
                     nameKeys, icons);
    HANDLERS_EXTENDING(LevelShopPopup, OnBuyByGem, OnClickFreeAds);

    CashItem itemkind = CashItem::Hammer;
};

} // namespace plum
