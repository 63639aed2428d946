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

/// Shows the name and price of an item on offer. The whole panel is the buy button: it flies the price to the
/// item or shows an ad, and then requests the picker. It does not know items or balances.
class SelectedItemInfoUIView : public Component {
public:
    void Setup(std::string name, int price, Sprite currencySprite, Vec2 position);
    void Show();
    /// The exit area behind it is shared with the picker, and stays active when the picker opens next.
    void Hide(bool deactivateExitPanel);
    /// Starts the purchase.
    void OnPointerClick();

    /// Must return true for a purchase to start.
    std::function<bool()> UnlockCondition;
    /// The flight has landed, or the ad has been watched. Takes the price; false if it can no longer be paid.
    std::function<bool()> UnlockConfirmEvent;
    /// Gives the item to a player who has turned to something else before the ad's reward came.
    std::function<void()> PayLateEvent;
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
    /// True while it opens or closes. Taps are ignored then.
    bool isMoving = false;
};

} // namespace plum
