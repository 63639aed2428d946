#pragma once

#include "engine/scene/binding.h"
#include "shop/rewards/rewards.h"

#include <functional>
#include <string>

namespace plum {

class Button;
class Image;
class Label;
class RewardView;

/// One card of a shop: what it holds, its price and its button. The popup decides what a press does.
class BundlePack : public Component {
public:
    /// Writes the contents and the price. Call it once, when `contents` is final.
    void Fill();
    /// Greys the button for as long as the store does not know the product.
    void DisableUnlessSold();

    Image& Picture() const { return *picture; }

    std::function<void(BundlePack&)> BuyEvent;

    /// Empty for a card that is not paid with money.
    std::string productId;
    /// The first entry is shown large. If the prefab lists none, the goods of the product are used.
    Rewards contents;

private:
    void PressBuyButton();

    Ref<Image> picture;
    Ref<Label> amountText;
    /// Copied for each of the other contents.
    Ref<RewardView> extraSample;
    Ref<Button> buyButton;
    Ref<Label> priceText;

    FIELDS(BundlePack, productId, contents, picture, amountText, extraSample, buyButton, priceText);
    HANDLERS(PressBuyButton);
};

} // namespace plum
