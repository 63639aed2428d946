#pragma once

#include "core/records/design_item_data.h"
#include "engine/graphics/sprite.h"
#include "engine/scene/binding.h"
#include "engine/tween/tween.h"

#include <functional>
#include <optional>
#include <vector>

namespace plum {

class Button;
class Image;
class Label;
class PointerDownTrigger;

/// One look of an item, as the picker shows it.
struct VariantOffer {
    Sprite preview;
    /// None for a look that the player owns.
    std::optional<Currency> price;
};

/// One button of the picker.
class VariantElementUIView : public Component {
public:
    void Setup(const VariantOffer& offer);

    Ref<Button> button;

private:
    Ref<Image> image;
    Ref<SceneObject> priceTag;
    Ref<Image> currencyImage;
    Ref<Label> costText;

    FIELDS(VariantElementUIView, button, image, priceTag, currencyImage, costText);
};

/// The picker: an item's looks in a row, with apply and exit buttons. It has no rules; its events do the
/// previewing, paying and restoring.
class VariantSelectingUIView : public Component {
public:
    /// An item that is not unlocked has just been paid for. The picker then closes only when a look is
    /// applied.
    void Setup(std::vector<VariantOffer> variants, Vec2 position, bool isItemUnlocked);
    Routine SelectVariantLater(int index);
    void SelectVariant(int index);
    void Show();
    void Hide();
    /// The chosen look cannot be paid: the apply button shakes its head.
    void Refuse();

    std::function<void()> ShowEvent;
    std::function<void(int)> ChangeEvent;
    std::function<bool()> ApplyPredicateEvent;
    /// Calls the response once the chosen look has been applied.
    std::function<void(std::function<void()> response)> ApplyValidateEvent;
    std::function<void()> ExitEvent;

private:
    void OnLoaded() override;
    void OnApply();
    void OnExit();

    Ref<PointerDownTrigger> exitPanel;
    Ref<SceneObject> selectedOutline;
    Ref<Image> applyImage;
    Ref<SceneObject> exitButton;
    Sprite applySpriteNormal;
    Sprite applySpriteDisable;
    Sprite applySpriteAd;
    std::vector<Ref<VariantElementUIView>> elements;
    /// From the icon, in world units.
    float distance = 15;

    FIELDS(VariantSelectingUIView, exitPanel, selectedOutline, applyImage, exitButton, applySpriteNormal,
           applySpriteDisable, applySpriteAd, elements, distance);
    HANDLERS(OnApply, OnExit);

    std::vector<VariantOffer> offers;
    Tween refusal;
    /// False while it opens, when a tap beside it may still be meant for the item.
    bool canExit = true;
    bool predicateResult = false;
};

} // namespace plum
