#include "shop/shops/bundle_pack.h"

#include "engine/graphics/image.h"
#include "engine/graphics/label.h"
#include "engine/ui/button.h"
#include "shop/rewards/reward_view.h"
#include "shop/store/selling.h"
#include "shop/store/store_manager.h"

namespace plum {

REGISTER_COMPONENT(BundlePack);

void BundlePack::Fill() {
    if (const ProductDefinition* product = GetProductDefinition(productId); product && contents.empty()) {
        contents = product->goods;
    }
    if (!productId.empty()) {
        ShowPrice(productId, priceText);
    }

    const Reward headline = contents.at(0);
    amountText->SetText(IsCurrencyReward(headline.type) ? std::to_string(headline.amount)
                                                        : RewardAmountText(headline));
    if (extraSample) {
        ListRewards(extraSample, Rewards(contents.begin() + 1, contents.end()));
    }
}

void BundlePack::DisableUnlessSold() {
    IAPManager& store = IAPManager::Instance();
    const bool isSold = productId.empty() || store.GetProduct(productId);
    buyButton->SetInteractable(isSold);
    if (!isSold) {
        store.productsArrived.Add(this, &BundlePack::DisableUnlessSold);
    }
}

void BundlePack::PressBuyButton() {
    Invoke(BuyEvent, *this);
}

} // namespace plum
