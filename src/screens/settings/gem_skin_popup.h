#pragma once

#include "ui/popup/popup_base.h"

#include <string>
#include <vector>

namespace plum {

class Label;

/// The cell of one skin for the map engine's pieces; it sells the skin for gems.
class JewelUnlockView : public Component {
public:
    void SetSelected(bool selected);
    void SetUnlocked(bool unlocked);
    void UnlockButtonPressed();

    std::string id;
    int index = 0;
    bool isUnlocked = false;
    std::function<void(int index)> UnlockEvent;

private:
    Ref<SceneObject> selectedImage;
    Ref<SceneObject> unlockButton;
    Ref<Label> gemCostText;
    int unlockGemCost = 0;

    FIELDS(JewelUnlockView, id, unlockGemCost, selectedImage, unlockButton, gemCostText);
    HANDLERS(UnlockButtonPressed);
};

/// Lets the player choose a skin. The choice counts at once; confirming a new one reloads the level.
class PopupSelectJewel : public StandardPopup {
public:
    void Close(bool forceDestroying) override;
    void OnPackSelected(int index);
    void SelectButtonPress();

private:
    void OnStart() override;

    std::vector<Ref<JewelUnlockView>> jewelUnlockViews;

    FIELDS_EXTENDING(PopupSelectJewel, StandardPopup, jewelUnlockViews);
    HANDLERS_EXTENDING(StandardPopup, OnPackSelected, SelectButtonPress);

    /// The skin that the level was built with.
    std::string currentSelectedId;
};

} // namespace plum
