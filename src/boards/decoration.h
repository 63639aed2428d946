#pragma once

// Purely visual effects on a board: particles, beams and shaking.

#include "engine/base/math.h"

namespace plum {

/// Whether they are created. They affect neither outcome nor timing, so bots switch them off.
bool ShowsDecoration();
void SetShowsDecoration(bool on);

/// The offset by which an explosion is currently shaking all loose pieces.
Vec2 PieceShake();
void SetPieceShake(Vec2 offset);

/// A random offset of between `least` and `most` along each axis, positive or negative.
Vec2 RandomJolt(float least, float most);

/// `position` moved `distance` towards the viewer.
inline Vec3 InFront(Vec3 position, float distance = 1) {
    return position - Vec3(0, 0, distance);
}

} // namespace plum
