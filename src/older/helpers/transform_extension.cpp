/*
 * Maps each property to the matching getter or setter of a scene object, with SetAxis built on Get
 * and Set.
 */
#include "older/helpers/transform_extension.h"

namespace plum::TransformExtension {

Vec3 Get(const SceneObject* object, Property property) {
    switch (property) {
    case Property::Position: return object->WorldPosition();
    case Property::LocalPosition: return object->position;
    case Property::LocalScale: return {object->scale, 1};
    case Property::EulerAngles: return {0, 0, object->WorldRotation()};
    case Property::LocalEulerAngles: return {0, 0, object->rotation};
    }
    return {};
}

void Set(SceneObject* object, Property property, Vec3 value) {
    switch (property) {
    case Property::Position: object->SetWorldPosition(value); break;
    case Property::LocalPosition: object->position = value; break;
    case Property::LocalScale: object->scale = value; break;
    // Only the local angle can be written, so the missing world turn is added to it. With a local
    // angle of 10 and a world angle of 40, a target of 90 gives 10 + 50 = 60.
    case Property::EulerAngles: object->rotation += value.z - object->WorldRotation(); break;
    case Property::LocalEulerAngles: object->rotation = value.z; break;
    }
}

void SetAxis(SceneObject* object, Property property, int axis, float value) {
    // Reading the whole value first keeps the other two axes.
    Vec3 whole = Get(object, property);
    whole[axis] = value;
    Set(object, property, whole);
}

} // namespace plum::TransformExtension
