#pragma once

#include "ui/popup/popup_base.h"

namespace plum {

class Countdown;

/// The main screen of a live event, with its countdown. It cannot be closed while it animates new progress,
/// and hides its close button during that time.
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
