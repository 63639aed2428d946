#pragma once

// The two ends of a level that is not won. Each charges it once.

#include "ui/popup/message_popup.h"

#include <string>

namespace plum {

/// Marks what tells the player of a life's cost: it hides while lives are unlimited.
class LifeCostNote : public Component {
    void OnStart() override;
};

/// Says that the level is lost, and takes the life as it shows. Only its buttons close it.
class PopupGameFail : public PopupBase {
public:
    void Show() override;
    void Home();
    void Replay();

private:
    void TrackEvent(const std::string& action) const;

    HANDLERS_EXTENDING(PopupBase, Home, Replay);
};

/// Offers a retry or the way home, and takes the life with either.
///
/// An opener that sets `PostAnimateShowEvent` gets the message popup's warning form in their place, and
/// charges the level itself.
class PopupGameGiveup : public UIPopupMessage {
public:
    void Show() override;
    /// Retries.
    void PressConfirm();
    void PressHomeDesign();

private:
    void OnStart() override;
    void GiveUp() const;

    Ref<SceneObject> choiceForm;
    Ref<SceneObject> warningForm;

    FIELDS_EXTENDING(PopupGameGiveup, UIPopupMessage, choiceForm, warningForm);
    HANDLERS_EXTENDING(UIPopupMessage, PressConfirm, PressHomeDesign);
};

} // namespace plum
