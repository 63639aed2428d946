#pragma once

#include "engine/tween/tween.h"

#include <functional>

namespace plum {

inline constexpr float kCollectFlightSeconds = 0.65f;

/// Moves an object from where it stands now along a quadratic curve; the points are in its world. The pace
/// is even unless an ease is set.
Tween TweenArc(SceneObject* object, Vec3 control, Vec3 target, float seconds);

/// How a reward reaches its counter: it swings sideways, then up or down to `target`, and shrinks to half.
/// One frame after it has landed, `AddReward` sounds and `onArrival` is called; the item is left as it is.
///
/// The flight belongs to the popup system, so it outlives popups and killed tweens. If the item is destroyed
/// on the way, nothing more happens. `PositionSeenFrom` finds a target that another camera draws.
RoutineHandle FlyToCollect(SceneObject* item, Vec3 target, std::function<void()> onArrival, float delay = 0);

} // namespace plum
