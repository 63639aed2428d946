#pragma once

#include "engine/ui/button.h"

namespace plum {

/// A button with two states. A click changes the state first, and then runs `onClick` and the listeners.
class Toggle : public Button {
public:
    bool IsOn() const { return isOn; }

    void SetOn(bool on);
    /// As `SetOn`, without raising `changed`.
    void SetOnQuietly(bool on);
    void Click() override;

    Event<bool> changed;

private:
    void OnLoaded() override;

    void SwitchOthersOff();

    bool isOn = false;
    /// `onLook` is shown only while the toggle is on, `offLook` only while it is off.
    Ref<SceneObject> onLook;
    Ref<SceneObject> offLook;
    /// Makes radio buttons: at most one toggle under this object is on, and a click leaves it on.
    Ref<SceneObject> group;

    FIELDS_EXTENDING(Toggle, Button, isOn, onLook, offLook, group);
};

} // namespace plum
