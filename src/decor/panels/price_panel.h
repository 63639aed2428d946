#pragma once

#include "engine/graphics/sprite.h"
#include "engine/scene/binding.h"

#include <functional>
#include <string>

namespace plum {

class CanvasGroup;
class FlyingCoinsController;
class Image;
class Label;
class PointerDownTrigger;

/// The name and the price of an item on offer. The whole panel is the buy button: it flies the price to the
/// item or shows an ad, and then asks for the picker. It knows nothing of items and balances.
class SelectedItemInfoUIView : public Component {
public:
    void Setup(std::string name, int price, Sprite currencySprite, Vec2 position);
    void Show();
    /// The area behind it is shared with the picker, and stays on when that follows.
    void Hide(bool deactivateExitPanel);
    /// Buys.
    void OnPointerClick();

    /// Asked before a purchase begins.
    std::function<bool()> UnlockCondition;
    /// The flight has landed, or the ad has been watched.
    std::function<void()> UnlockConfirmEvent;
    /// Counts the currency bar down during the flight.
    std::function<void(float duration, int delta)> PlayDecreaseCoinEffectEvent;

private:
    void WatchAd();
    void CompletePurchase();

    Ref<FlyingCoinsController> flyingCoin;
    Ref<FlyingCoinsController> flyingGem;
    Ref<PointerDownTrigger> exitPanel;
    Ref<Label> costText;
    Ref<Label> nameText;
    Ref<Image> currencyImage;
    Ref<CanvasGroup> canvasGroup;
    /// From the icon, in world units.
    float distance = 10;

    FIELDS(SelectedItemInfoUIView, flyingCoin, flyingGem, exitPanel, costText, nameText, currencyImage,
           canvasGroup, distance);
    HANDLERS(OnPointerClick);

    Vec2 iconPosition{0};
    int cost = 0;
    /// It is opening or closing, and takes no tap.
    bool isMoving = false;
};

} // namespace plum
