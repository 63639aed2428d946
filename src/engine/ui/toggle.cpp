/*
 * Keeps a two-state button and its looks in step, and a group to one choice.
 */
#include "engine/ui/toggle.h"

namespace plum {

REGISTER_COMPONENT(Toggle);

void Toggle::SetOn(bool on) {
    if (on != isOn) {
        SetOnQuietly(on);
        changed.Raise(on);
    }
}

void Toggle::SetOnQuietly(bool on) {
    isOn = on;
    if (onLook) {
        onLook->SetActive(on);
    }
    if (offLook) {
        offLook->SetActive(!on);
    }
    if (on && group) {
        SwitchOthersOff();
    }
}

void Toggle::Click() {
    // In a group a click can only switch on.
    SetOn(!isOn || group);
    Button::Click();
}

void Toggle::OnLoaded() {
    Button::OnLoaded();
    SetOnQuietly(isOn);
}

void Toggle::SwitchOthersOff() {
    for (Toggle* other : group->GetComponentsInChildren<Toggle>()) {
        // Toggles of other groups nested below are left alone. The rest raise `changed`, even
        // after `SetOnQuietly`.
        if (other != this && other->group == group) {
            other->SetOn(false);
        }
    }
}

} // namespace plum
