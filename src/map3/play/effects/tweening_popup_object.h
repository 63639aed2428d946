#pragma once

#include "engine/scene/binding.h"

namespace plum {

/// An object that should pop in, with its times in seconds. Nothing reads it yet.
struct TweeningPopupObject {
    float delay = 0.25f;
    float duration = 0.26f;
    Ref<SceneObject> obj;

    FIELDS(TweeningPopupObject, delay, duration, obj);
};

} // namespace plum
