/*
 * Pulses its object's scale through one routine that each trigger keeps alive.
 */
#include "map3/play/effects/bonus_scale_animation.h"

namespace plum {

REGISTER_COMPONENT(BonusScaleAnimation);

void BonusScaleAnimation::Trigger() {
    superviseTime = 0;
    if (!pulse.IsRunning()) {
        pulse = StartRoutine(Pulse());
    }
    // Mirrors the falling half onto the rising one: 0.8 becomes 0.2, where the symmetric default
    // curve is equally high.
    if (animTime >= 0.5f) {
        animTime = 1 - animTime;
    }
}

Routine BonusScaleAnimation::Pulse() {
    for (; superviseTime <= superviseExpiredTime; superviseTime += GameClock().DeltaTime()) {
        animTime = std::min(animTime + speed, 1.0f);
        Owner()->SetScale(1 + curve.Evaluate(animTime) * bonusScale);
        co_await NextFrame();
    }
}

} // namespace plum
