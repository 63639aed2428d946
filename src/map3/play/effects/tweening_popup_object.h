#pragma once

#include "engine/scene/binding.h"

namespace plum {

/// A designer's note of an object that is to pop in, and of its times in seconds. Nothing reads it yet.
struct TweeningPopupObject {
    float delay = 0.25f;
    float duration = 0.26f;
    Ref<SceneObject> obj;

    FIELDS(TweeningPopupObject, delay, duration, obj);
};

} // namespace plum
