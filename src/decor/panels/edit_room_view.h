#pragma once

#include "engine/graphics/sprite.h"
#include "engine/scene/binding.h"
#include "ui/widgets/edge_snap.h"

#include <functional>
#include <vector>

namespace plum {

class DesignItemView;

/// The edit mode: a button over every item that has been bought or is on offer.
class EditRoomUIView : public Component {
public:
    void Initialize(const std::vector<Ref<DesignItemView>>& roomItems);
    void Show();
    void Hide();
    void ShowAllIconButtons();
    void HideAllIconButtons();

    void OnApplyOrExitSelectVariant() { ShowAllIconButtons(); }

    /// The button of a bought item, and that of an item on offer.
    std::function<void(DesignItemView*)> IconClickEvent;
    std::function<void(DesignItemView*)> IconLockEvent;

private:
    void OnItemClicked(size_t index);
    void OnExit();
    Tween ScaleIconButtons(float from, float to, float seconds);

    /// For a bought item that has looks left to buy, and for one that has none.
    Sprite unlockedSprite;
    Sprite unlockedAllSprite;
    /// The icons on the buttons of bought items and of offers.
    Sprite unlockedSign;
    Sprite lockedSign;
    Ref<SceneObject> iconButtonTemplate;
    Ref<SceneObject> exitButton;

    FIELDS(EditRoomUIView, unlockedSprite, unlockedAllSprite, unlockedSign, lockedSign, iconButtonTemplate,
           exitButton);
    HANDLERS(OnExit);

    std::vector<Ref<DesignItemView>> items;
    std::vector<Ref<SceneObject>> iconButtons;
    UIEdgeSnapPosition exitSlide;
    Tween scaling;
    bool canPressOut = true;
};

} // namespace plum
