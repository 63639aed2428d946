#pragma once

#include "engine/tween/tween.h"

#include <functional>

namespace plum {

inline constexpr float kCollectFlightSeconds = 0.65f;

/// Moves an object from its current position along a quadratic curve; the points are in world coordinates.
/// The tween is linear unless an ease is set.
Tween TweenArc(SceneObject* object, Vec3 control, Vec3 target, float seconds);

/// Flies a reward to its counter: it swings sideways, then up or down to `target`, and shrinks to half size.
/// One frame after it lands, the sound `AddReward` plays and `onArrival` is called. The item stays.
///
/// The flight runs on the popup system, so it outlives popups and killed tweens. If the item is destroyed on
/// the way, `onArrival` is not called. Use `PositionSeenFrom` for a target that another camera draws.
RoutineHandle FlyToCollect(SceneObject* item, Vec3 target, std::function<void()> onArrival, float delay = 0);

} // namespace plum
