#pragma once

#include "engine/ui/button.h"

namespace plum {

/// A button with two looks, one for while it can be pressed and one for while it cannot. It neither shrinks
/// nor turns grey. No screen uses it.
class ButtonActiveObject : public Button {
public:
    Ref<SceneObject> ObjNormalState;
    Ref<SceneObject> ObjDisabledState;

    FIELDS_EXTENDING(ButtonActiveObject, Button, ObjNormalState, ObjDisabledState);

private:
    void OnLoaded() override;
    void OnLateUpdate() override;
};

} // namespace plum
