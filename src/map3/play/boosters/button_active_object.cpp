/*
 * Switches between two objects in each late update, so the look follows IsInteractable without
 * being told of changes.
 */
#include "map3/play/boosters/button_active_object.h"

namespace plum {

REGISTER_COMPONENT(ButtonActiveObject);

void ButtonActiveObject::OnLoaded() {
    greys = false;
    pressedScale = 1;
    Button::OnLoaded();
}

void ButtonActiveObject::OnLateUpdate() {
    ObjNormalState->SetActive(IsInteractable());
    ObjDisabledState->SetActive(!IsInteractable());
}

} // namespace plum
