#pragma once

#include "engine/base/math.h"

namespace plum {

/// The point at `t` (0 to 1) between `from` and `to`, on a smooth curve through all four points.
inline Vec3 CatmullRom(Vec3 before, Vec3 from, Vec3 to, Vec3 after, float t) {
    const Vec3 linear = to - before;
    const Vec3 square = 2.0f * before - 5.0f * from + 4.0f * to - after;
    const Vec3 cube = 3.0f * (from - to) + after - before;
    return from + 0.5f * t * (linear + t * (square + t * cube));
}

} // namespace plum
