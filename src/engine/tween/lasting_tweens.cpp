/*
 * Answers whether a tween target is protected, by resolving it to a scene object and searching
 * upwards; null gives false.
 */
#include "engine/tween/lasting_tweens.h"

#include "engine/scene/binding.h"

namespace plum {

REGISTER_COMPONENT(LastingTweens);

bool LastingTweens::Covers(const Object* target) {
    const auto* component = dynamic_cast<const Component*>(target);
    const auto* object = component ? component->Owner() : dynamic_cast<const SceneObject*>(target);
    return object && object->GetComponentInParent<LastingTweens>();
}

} // namespace plum
