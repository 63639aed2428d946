/*
 * Bends the particles of a system onto curves between two points that are fixed at creation.
 * Play() starts the system and a routine that works out each position afresh every frame from the
 * particle's age and seed, until the system stops playing.
 */
#include "map3/play/flights/particles_follow_target.h"

#include "engine/effects/particle_system.h"
#include "map3/play/flights/throw_collect_item.h"

namespace plum {

REGISTER_COMPONENT(ParticlesFollowTarget);
REGISTER_COMPONENT(CollectEffectDirector);

void ParticlesFollowTarget::OnCreate() {
    system = Owner()->GetComponent<ParticleSystem>();
    sourcePosition = Owner()->WorldPosition();
    targetPosition = targetTransform->WorldPosition();

    const Vec2 way = targetPosition - sourcePosition;
    const float length = glm::length(way);
    // A quarter turn to the left: a way of (3, 4) has length 5 and gives (-0.8, 0.6). The
    // threshold keeps a way of no length from dividing by zero.
    normal = length > 0.00001f ? Vec2(-way.y, way.x) / length : Vec2(0);
}

void ParticlesFollowTarget::Play() {
    system->Play();
    StartRoutine(Steer());
}

float ParticlesFollowTarget::GetDuration() const {
    return system->duration;
}

float ParticlesFollowTarget::GetParticleMoveDuration() const {
    return system->lifetime.max;
}

Routine ParticlesFollowTarget::Steer() {
    do {
        for (Particle& particle : system->Particles()) {
            const float progress = Clamp01(particle.Age());
            // With the default bows a seed of 0.75 gives a bow of 0.5 at the middle. The arc is 0
            // at both ends, so all paths meet there.
            const float bow = Lerp(minBow, maxBow, particle.seed) * FlightArc(progress);
            const Vec2 world = Lerp(sourcePosition, targetPosition, progress) + normal * bow;
            particle.position = system->worldSpace ? world : Owner()->WorldToLocal(world);
        }
        co_await NextFrame();
    } while (system->IsPlaying());
}

} // namespace plum
