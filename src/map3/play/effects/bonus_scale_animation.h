#pragma once

#include "engine/scene/binding.h"
#include "engine/tween/ease.h"

namespace plum {

/// Makes the bonus-coin counter pulse. Coins land faster than a pulse ends, so a new one goes on from the
/// size that the last has reached.
class BonusScaleAnimation : public Component {
public:
    void Trigger();

private:
    Routine Pulse();

    Curve curve{{{0, 0}, {0.5f, 1}, {1, 0}}};
    float bonusScale = 0.25f;
    /// The share of a pulse that passes in one frame.
    float speed = 0.1f;
    /// The routine ends this long after the last trigger.
    float superviseExpiredTime = 3;

    float animTime = 0;
    float superviseTime = 0;
    RoutineHandle pulse;

    FIELDS(BonusScaleAnimation, curve, bonusScale, speed, superviseExpiredTime);
};

} // namespace plum
