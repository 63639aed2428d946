#pragma once

#include "engine/scene/component.h"

namespace plum {

/// Protects the tweens on and below its object from `PauseAllTweens` and `KillAllTweens`. Use it for objects
/// that outlive scenes and may animate during a scene change.
class LastingTweens : public Component {
public:
    /// Whether the target, an object or a component, is protected by one.
    static bool Covers(const Object* target);
};

} // namespace plum
