#pragma once

#include "engine/graphics/graphic.h"

namespace plum {

/// A lightning bolt from its object to a target, with a glow in its `color` around a white core. It grows
/// towards the target, stays for a moment and fades.
class LightningBolt : public Graphic {
public:
    void Draw(Painter& painter) override;

    /// The tip reaches the world position `to` after `seconds`. Returns the seconds until the bolt has faded.
    float Strike(Vec2 to, float seconds);

private:
    /// The widths of the core and of the glow.
    float width = 0.05f;
    float glowWidth = 0.3f;
    /// How far it strays from the straight line, and the length of one zigzag.
    float jitter = 0.15f;
    float stride = 0.3f;
    /// Seconds that it stays after it has arrived.
    float linger = 0.3f;

    Vec2 target{0};
    double startTime = 0;
    float reachTime = 0;
    uint64_t seed = 0;

    FIELDS_EXTENDING(LightningBolt, Graphic, width, glowWidth, jitter, stride, linger);
};

} // namespace plum
