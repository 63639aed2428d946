#pragma once

// The two popups that end a lost level. Each takes one life.

#include "ui/popup/message_popup.h"

#include <string>

namespace plum {

/// Add it to a widget that shows the cost of a life. While lives are unlimited, it hides the widget, or gives
/// its label another text.
class LifeCostNote : public Component {
    void OnStart() override;

    std::string keyWhenFree;

    FIELDS(LifeCostNote, keyWhenFree);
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

/// Offers a retry or going home. Both cost a life.
///
/// If the opener sets `PostAnimateShowEvent`, it shows a warning instead, and the opener takes the life.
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
