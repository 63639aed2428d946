#pragma once

// The two popups that end a lost level. Each takes one life.

#include "ui/popup/message_popup.h"

#include <string>

namespace plum {

/// Says that a button takes a life. Unlimited lives may end while it is shown.
class LifeCostNote : public Component {
    void OnStart() override { OnUpdate(); }

    void OnUpdate() override;

    Ref<SceneObject> cost;
    /// Stands in its place while lives are unlimited. Optional.
    Ref<SceneObject> whenFree;

    FIELDS(LifeCostNote, cost, whenFree);
};

/// Says that the level is lost, and takes the life as it shows. Only its buttons close it.
class PopupGameFail : public PopupBase {
public:
    void Show() override;
    void Home();
    void Replay();

private:
    void TrackEvent(const std::string& action) const;

    Ref<SceneObject> lostLife;

    FIELDS_EXTENDING(PopupGameFail, PopupBase, lostLife);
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
