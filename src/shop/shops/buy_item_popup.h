#pragma once

#include "shop/rewards/rewards.h"
#include "ui/popup_base.h"

#include <string>
#include <vector>

namespace plum {

class Image;
class Label;

/// Sells the booster that has run out in a level: three for gems, one for an ad, or a pack with coins.
class PopupBuyItem : public StandardPopup {
public:
    void Show() override;
    /// For the opener to call right after opening.
    void UpdateUsingItemKind(CashItem itemKind);

private:
    void OnStart() override;

    void OnBuyByGem();
    void OnClickFreeAds();
    void OnBuyByIap(std::string productId);

    Ref<Label> priceItem;
    Ref<Label> nameItem;
    std::vector<Ref<Image>> icons;
    /// Holds one card for each store pack.
    Ref<GameObject> packs;

    FIELDS_EXTENDING(PopupBuyItem, PopupBase, priceItem, nameItem, icons, packs);
    HANDLERS_EXTENDING(PopupBase, OnBuyByGem, OnClickFreeAds, OnBuyByIap);

    CashItem itemkind = CashItem::Hammer;
};

} // namespace plum
