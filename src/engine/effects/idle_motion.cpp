/*
 * Moves objects by the game clock, with a steady turn or a sine swing around a rest pose. Each
 * swing recovers the rest value, adds the motion and notes what it wrote, so that changes by other
 * code can be told apart.
 */
#include "engine/effects/idle_motion.h"

#include "engine/base/random.h"
#include "engine/time/clock.h"

#include <cmath>

namespace plum {
namespace {

/// The motion fades in over this time, so that starting at any phase causes no jump.
constexpr float kWarmUpSeconds = 0.4f;

} // namespace

REGISTER_COMPONENT(Spin);
REGISTER_COMPONENT(Breathe);

void Spin::OnUpdate() {
    Owner()->rotation = std::fmod(Owner()->rotation + speed * GameClock().DeltaTime(), 360.0f);
}

void Breathe::OnShow() {
    startPhase = phase ? *phase : LooksRandom().Value();
    time = 0;
}

void Breathe::OnHide() {
    // A swing of 0 writes the rest values back.
    Apply(0);
}

void Breathe::OnLateUpdate() {
    time += GameClock().DeltaTime();
    if (period > 0) {
        // With period 2 and starting phase 0, the swing peaks at 0.5 seconds, when the fade-in is
        // already complete.
        Apply(std::sin(2 * kPi * (startPhase + time / period)) * Clamp01(time / kWarmUpSeconds));
    }
}

void Breathe::Apply(float swing) {
    SceneObject& object = *Owner();
    if (scale != Vec2(0)) {
        object.scale = scaleShare.RestOf(object.scale) * (1.0f + scale * swing);
        scaleShare.written = object.scale;
    }
    if (bob != Vec2(0)) {
        object.SetLocalPosition(positionShare.RestOf(object.position) + bob * swing);
        positionShare.written = object.position;
    }
    if (sway != 0) {
        object.rotation = rotationShare.RestOf(object.rotation) + sway * swing;
        rotationShare.written = object.rotation;
    }
}

} // namespace plum
