#pragma once

#include "engine/graphics/sprite.h"
#include "ui/popup/popup_base.h"

#include <array>

namespace plum {

class Image;
class Label;

/// Announces the booster that the player's level unlocks. Claiming only shows the two boosters that every
/// player has from the start; it adds none.
///
/// Open it with a delay: `Show` takes the opener's `OnCloseEvent` and passes it on to the reward screen.
class PopupItemUnlocked : public StandardPopup {
public:
    void Show() override;
    void ClaimButtonPressed();

    bool CanClose() const override { return false; }

private:
    Ref<Image> icon;
    Ref<Label> description;
    /// Both in the order of `CashItem`.
    std::array<Sprite, 3> icons;
    std::array<std::string, 3> descriptionKeys;

    FIELDS_EXTENDING(PopupItemUnlocked, StandardPopup, icon, description, icons, descriptionKeys);
    HANDLERS_EXTENDING(StandardPopup, ClaimButtonPressed);

    std::function<void()> TmpCloseEvent;
};

} // namespace plum
