#include "app/areas.h"
#include "core/hooks.h"
#include "shop/gifts/gift_rules.h"
#include "shop/offers/offer_products.h"
#include "shop/store/selling.h"

namespace plum {

void ComposeShop() {
    Hooks().recordLoaded.Add(nullptr, RepairGiftCounters);
    ProductDelivered().Add(nullptr, EndOfferOfProduct);
}

} // namespace plum
