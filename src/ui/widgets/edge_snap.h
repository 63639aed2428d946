#pragma once

#include "engine/scene/scene_object.h"
#include "engine/tween/tween.h"

namespace plum {

/// Slides a widget off the edge of the screen and back to where it stood when this was made.
class UIEdgeSnapPosition {
public:
    UIEdgeSnapPosition() = default;
    /// Hidden, it stands at the factors times its own size from its anchor; a factor of 0 leaves that axis.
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
