#pragma once

#include "engine/scene/binding.h"

#include <functional>

namespace plum {

class ParticleSystem;

/// Sends each particle of the system on its object to a fixed target, along a bow of its own. Both ends are
/// taken when it is created. No screen uses it.
class ParticlesFollowTarget : public Component {
public:
    void Play();

    /// How long it emits.
    float GetDuration() const;
    /// How long one particle takes to the target.
    float GetParticleMoveDuration() const;

    Ref<SceneObject> targetTransform;
    /// How far a bow lies to the left of the straight way at its middle. Each particle takes a width between
    /// these two.
    float minBow = -1;
    float maxBow = 1;

    FIELDS(ParticlesFollowTarget, targetTransform, minBow, maxBow);

private:
    void OnCreate() override;
    Routine Steer();

    Ref<ParticleSystem> system;
    Vec2 sourcePosition{0};
    Vec2 targetPosition{0};
    /// Of length 1 and to the left of the way; zero when both ends are the same.
    Vec2 normal{0};
};

/// Holds a callback for whoever directs a collect effect. It does nothing itself, and no screen uses it.
class CollectEffectDirector : public Component {
public:
    std::function<void()> a;
};

} // namespace plum
