#pragma once

#include "ui/popup/popup_base.h"

namespace plum {

class Countdown;

/// The main screen of a live event. It shows the event's time, and cannot be closed while it plays what is
/// new: its close button is there only while it would work.
class EventScreen : public PopupBase {
protected:
    void OnLoaded() override;

    Ref<Countdown> countdown;

    FIELDS_EXTENDING(EventScreen, PopupBase, countdown, closeButton);

private:
    void OnLateUpdate() override;

    Ref<SceneObject> closeButton;
};

} // namespace plum
