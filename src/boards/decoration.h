#pragma once

// What is only there to be looked at on a board: particles, beams and wobbles.

#include "engine/base/math.h"

namespace plum {

/// Whether decoration is made at all. No outcome and no timing depends on it, so bots and benchmarks switch
/// it off.
bool ShowsDecoration();
void SetShowsDecoration(bool on);

/// How far a blast has rattled all loose pieces out of place.
Vec2 PieceShake();
void SetPieceShake(Vec2 offset);

/// An offset of between `least` and `most` along each axis, either way.
Vec2 RandomJolt(float least, float most);

/// `distance` nearer to the viewer.
inline Vec3 InFront(Vec3 position, float distance = 1) {
    return position - Vec3(0, 0, distance);
}

} // namespace plum
