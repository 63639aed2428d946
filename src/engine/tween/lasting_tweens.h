#pragma once

#include "engine/scene/component.h"

namespace plum {

/// Spares the tweens at and below its object from `PauseAllTweens` and `KillAllTweens`. It is for what
/// outlives the scenes and may begin to move at any moment, even in the middle of a scene change.
class LastingTweens : public Component {
public:
    /// The target, an object or a component, lies under one.
    static bool Covers(const Object* target);
};

} // namespace plum
