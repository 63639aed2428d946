#pragma once

#include "ui/popup/popup_base.h"

#include <vector>

namespace plum {

class Label;

/// A title and a text that the player has to read: its buttons appear only after four seconds.
///
/// It introduces live events and reports lost ones. The opener then continues in `PostAnimateHideEvent`,
/// which an introduction raises exactly once, however it is closed. As `PopupGiveup` it warns against leaving
/// a garden quest; there `PostAnimateShowEvent` means "confirmed" and `PostAnimateHideEvent` "cancelled".
class UIPopupMessage : public PopupBase {
public:
    void Show() override;
    void Close(bool forceDestroying) override;

    /// The button that continues, or cancels.
    void ButtonContinue();
    /// The button that confirms.
    void ClosePopup();

protected:
    void CanClosePopup();
    void ToggleActive(bool on);

    Ref<Label> title;
    Ref<Label> content;
    /// The buttons, and whatever appears with them.
    std::vector<Ref<SceneObject>> objects;
    /// Shown until the buttons appear.
    Ref<SceneObject> waiting;

    FIELDS_EXTENDING(UIPopupMessage, PopupBase, title, content, objects, waiting);
    HANDLERS_EXTENDING(PopupBase, ButtonContinue, ClosePopup);

private:
    void FillTexts();
};

} // namespace plum
