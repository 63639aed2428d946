#pragma once

#include "core/enums.h"
#include "engine/graphics/sprite.h"
#include "engine/scene/binding.h"

#include <vector>

namespace plum {

class CanvasGroup;
class DesignItemView;
class Image;
class Label;
class SpriteRenderer;

/// A price of exactly this value means "watch an ad", whatever the currency.
inline constexpr int kAdPrice = 1;

/// Writes a price tag: the number, or a word if the item costs an ad.
void ShowPrice(Label& label, int cost);
/// The small picture beside a price.
Sprite SpriteOf(CurrencyType type);

/// The bubble over an item on offer, with its picture and price. If the item has no worn look, a pale preview
/// of it is shown and hidden with the bubble.
class OfferIcon : public Component {
public:
    void Setup(const DesignItemView& item);
    /// Shows or hides it, at once or with a pop.
    void SetVisible(bool visible, bool animated);

private:
    void OnHide() override;
    void OnLateUpdate() override;
    void FadeGhosts(float alpha);

    Ref<CanvasGroup> group;
    Ref<Image> preview;
    Ref<Image> currency;
    Ref<Label> price;
    float ghostAlpha = 0.4f;

    FIELDS(OfferIcon, group, preview, currency, price, ghostAlpha);

    std::vector<Ref<SpriteRenderer>> ghosts;
};

} // namespace plum
