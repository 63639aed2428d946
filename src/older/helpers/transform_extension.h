/*
 * Generates a family of small inline functions that set or add to one property of a scene object.
 * Two macros write them: one makes the functions for a whole property and calls the other for its
 * three axes. All of them end in Set or SetAxis, and the adding ones read the current value
 * through Get first.
 */
#pragma once

#include "engine/scene/scene_object.h"

/// Sets or adds to an object's position, scale or angle, on all axes or on one: `SetPositionX(object, 2)`,
/// `AddLocalScale(object, 1, 1, 0)`. The game is 2D, so a scale's z and an angle's x and y are ignored.
namespace plum::TransformExtension {

// The macros paste these names into function names and into Property::Name, so renaming a member
// also renames its functions and needs the same change in the macro calls below.
enum class Property {
    Position,
    LocalPosition,
    LocalScale,
    EulerAngles,
    LocalEulerAngles
};

Vec3 Get(const SceneObject* object, Property property);
void Set(SceneObject* object, Property property, Vec3 value);
// The axis is an index into a Vec3: 0 for x, 1 for y and 2 for z.
void SetAxis(SceneObject* object, Property property, int axis, float value);

// With Name as Position, Axis as X and axis as 0, this yields SetPositionX and AddPositionX.
#define PLUM_AXIS_OPERATIONS(Name, Axis, axis)                                                               \
    inline void Set##Name##Axis(SceneObject* object, float value) {                                          \
        SetAxis(object, Property::Name, axis, value);                                                        \
    }                                                                                                        \
    inline void Add##Name##Axis(SceneObject* object, float value) {                                          \
        SetAxis(object, Property::Name, axis, Get(object, Property::Name)[axis] + value);                    \
    }

// Makes eight functions for a property, two for the whole value and two for each axis. Adding is a
// plain sum for scales too: AddLocalScale with 1, 1, 0 turns a scale of 2, 2 into 3, 3.
#define PLUM_PROPERTY_OPERATIONS(Name)                                                                       \
    inline void Set##Name(SceneObject* object, float x, float y, float z) {                                  \
        Set(object, Property::Name, {x, y, z});                                                              \
    }                                                                                                        \
    inline void Add##Name(SceneObject* object, float x, float y, float z) {                                  \
        Set(object, Property::Name, Get(object, Property::Name) + Vec3(x, y, z));                            \
    }                                                                                                        \
    PLUM_AXIS_OPERATIONS(Name, X, 0)                                                                         \
    PLUM_AXIS_OPERATIONS(Name, Y, 1)                                                                         \
    PLUM_AXIS_OPERATIONS(Name, Z, 2)

PLUM_PROPERTY_OPERATIONS(Position)
PLUM_PROPERTY_OPERATIONS(LocalPosition)
PLUM_PROPERTY_OPERATIONS(LocalScale)
PLUM_PROPERTY_OPERATIONS(EulerAngles)
PLUM_PROPERTY_OPERATIONS(LocalEulerAngles)

#undef PLUM_PROPERTY_OPERATIONS
#undef PLUM_AXIS_OPERATIONS

} // namespace plum::TransformExtension
