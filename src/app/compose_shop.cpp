#include "app/areas.h"
#include "core/hooks.h"
#include "shop/gifts/gift_rules.h"
#include "shop/offers/offer_products.h"
#include "shop/offers/piggy_bank.h"
#include "shop/store/selling.h"

namespace plum {

void ComposeShop() {
    Hooks().recordLoaded.Add(nullptr, RepairGiftCounters);
    Hooks().recordLoaded.Add(nullptr, [](PlayerData&) { PiggyBankUtility::StashWonGems(); });
    ProductDelivered().Add(nullptr, EndOfferOfProduct);
}

} // namespace plum
