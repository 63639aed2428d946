#pragma once

#include "engine/scene/scene_object.h"
#include "engine/tween/tween.h"

namespace plum {

/// Slides a widget off the edge of the screen, and back to the position it had when this object was created.
class UIEdgeSnapPosition {
public:
    UIEdgeSnapPosition() = default;
    /// The hidden position is the factors times the widget's size, from its anchor. 0 leaves an axis alone.
    UIEdgeSnapPosition(SceneObject* widget, float factorX, float factorY);

    void SetPositionVisibility(bool visible);
    /// With `doKill`, the widget's running tweens are dropped first.
    Tween Show(float duration, bool doKill = true);
    Tween Hide(float duration, bool doKill = true);

    Ref<SceneObject> target;
    Vec2 showPosition{0};
    Vec2 hidePosition{0};

private:
    Tween SlideTo(Vec2 position, float duration, bool doKill);
};

} // namespace plum
