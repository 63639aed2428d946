#include "ui/widgets/edge_snap.h"

namespace plum {

UIEdgeSnapPosition::UIEdgeSnapPosition(SceneObject* widget, float factorX, float factorY)
    : target(widget), showPosition(widget->position) {
    const Vec2 size = widget->RectSize();
    hidePosition.x = factorX != 0 ? factorX * size.x : showPosition.x;
    hidePosition.y = factorY != 0 ? factorY * size.y : showPosition.y;
}

void UIEdgeSnapPosition::SetPositionVisibility(bool visible) {
    target->SetLocalPosition(visible ? showPosition : hidePosition);
}

Tween UIEdgeSnapPosition::Show(float duration, bool doKill) {
    return SlideTo(showPosition, duration, doKill);
}

Tween UIEdgeSnapPosition::Hide(float duration, bool doKill) {
    return SlideTo(hidePosition, duration, doKill);
}

Tween UIEdgeSnapPosition::SlideTo(Vec2 position, float duration, bool doKill) {
    if (doKill) {
        KillTweens(target);
    }
    return TweenLocalMove(target, position, duration);
}

} // namespace plum
