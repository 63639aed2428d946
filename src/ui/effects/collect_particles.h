#pragma once

#include "engine/scene/binding.h"

namespace plum {

class ParticleSystem;

/// A stream of particles that spread out and then curve onto a counter. Unrotated, it emits upwards. The
/// prefab `ui/collect_particles` is an example with gems.
class CollectParticles : public Component {
public:
    /// Degrees a second that each particle turns.
    void SetRotateAngle(float angle);
    void SetDuration(float seconds);
    void SetSpawnRate(float perSecond);
    void SetLifeTime(float seconds);

    /// How long it emits.
    float GetDuration() const;
    /// How long one particle takes to the target.
    float GetParticleMoveDuration() const;

    /// Rotates the stream towards its target.
    void FaceTarget();
    void Play();

    Ref<ParticleSystem> particleSystem;
    /// Followed while it is set, whichever camera draws it.
    Ref<SceneObject> targetTransform;
    Vec3 targetPosition{0};
    float spawnRate = 20;
    float duration = 0.6f;
    float lifeTime = 0.9f;
    float rotateAngle = 0;

    FIELDS(CollectParticles, particleSystem, targetTransform, targetPosition, spawnRate, duration, lifeTime,
           rotateAngle);

private:
    void OnLoaded() override;
    void FollowTarget();
    Routine Steer();
};

} // namespace plum
