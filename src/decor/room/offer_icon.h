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

/// An item at this price is had for watching an ad, whatever the kind of the price.
inline constexpr int kAdPrice = 1;

/// Writes a price tag: the number, or a word for an item that is had for an ad.
void ShowPrice(Label& label, int cost);
/// The small picture beside a price.
Sprite SpriteOf(CurrencyType type);

/// The bubble that floats over an item on offer, with its picture and its price. Where nothing stands yet, a
/// pale ghost of the item comes and goes with it.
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
