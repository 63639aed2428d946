#include "engine/graphics/canvas_group.h"

namespace plum {

REGISTER_COMPONENT(CanvasGroup);

CanvasGroup::Combined CanvasGroup::Above(const SceneObject* object) {
    Combined combined;
    for (; object; object = object->Parent()) {
        if (const CanvasGroup* group = EnabledOn<CanvasGroup>(object)) {
            combined.alpha *= Clamp01(group->alpha);
            combined.interactable &= group->interactable;
            combined.blocksTouches &= group->blocksTouches;
        }
    }
    return combined;
}

Tween TweenAlpha(CanvasGroup* group, float to, float seconds) {
    return group ? TweenField(group, group->alpha, to, seconds) : Tween();
}

} // namespace plum
