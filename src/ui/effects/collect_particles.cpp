/*
 * Sets up a particle system and bends its particles onto a target. Play starts the emission
 * together with Steer, which pulls on the particles each frame until the system stops. FaceTarget
 * only turns the owner, so it is called separately, before Play if the first particles should head
 * the right way.
 */
#include "ui/effects/collect_particles.h"

#include "engine/effects/particle_system.h"
#include "engine/graphics/camera.h"

#include <cmath>

namespace plum {

REGISTER_COMPONENT(CollectParticles);

// The particle system gets its values through the setters; writing to the fields later does not
// reach it.
void CollectParticles::OnLoaded() {
    SetRotateAngle(rotateAngle);
    SetDuration(duration);
    SetSpawnRate(spawnRate);
    SetLifeTime(lifeTime);
}

void CollectParticles::SetRotateAngle(float angle) {
    particleSystem->spin = angle;
}

void CollectParticles::SetDuration(float seconds) {
    particleSystem->duration = seconds;
}

void CollectParticles::SetSpawnRate(float perSecond) {
    particleSystem->rate = perSecond;
}

void CollectParticles::SetLifeTime(float seconds) {
    particleSystem->lifetime = seconds;
}

float CollectParticles::GetDuration() const {
    return particleSystem->duration;
}

float CollectParticles::GetParticleMoveDuration() const {
    // The longest lifetime, so that it covers the slowest particle.
    return particleSystem->lifetime.max;
}

void CollectParticles::FaceTarget() {
    FollowTarget();
    // The stream points up when unrotated: a target straight above is at 90 degrees and needs a
    // rotation of 0.
    Owner()->rotation = AngleOf(Vec2(targetPosition - Owner()->WorldPosition())) - 90;
}

void CollectParticles::Play() {
    particleSystem->Play();
    StartRoutine(Steer());
}

void CollectParticles::FollowTarget() {
    if (targetTransform) {
        targetPosition = PositionSeenFrom(Owner(), targetTransform);
    }
}

Routine CollectParticles::Steer() {
    do {
        FollowTarget();
        const Vec2 world(targetPosition);
        // Particle positions are in world or local space depending on the system, and the target
        // has to be in the same one.
        const Vec2 target = particleSystem->worldSpace ? world : particleSystem->Owner()->WorldToLocal(world);
        for (Particle& particle : particleSystem->Particles()) {
            // The high power leaves young particles to spread: the pull is about 0.004 at age 0.5
            // and 0.43 at 0.9, and at 1 the particle is on the target.
            particle.position = Lerp(particle.position, target, std::pow(particle.Age(), 8.0f));
        }
        co_await NextFrame();
    } while (particleSystem->IsPlaying());
}

} // namespace plum
