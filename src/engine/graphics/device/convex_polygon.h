#pragma once

#include "engine/base/math.h"

#include <span>
#include <vector>

// For polygons of any kind of corner that has a `position`, and a function `Between(from, to, share)`.

namespace plum {

template <class Corner>
Rect BoundsOfPolygon(std::span<const Corner> polygon) {
    Rect bounds{Vec2(1e9f), Vec2(-1e9f)};
    for (const Corner& corner : polygon) {
        bounds = {glm::min(bounds.min, corner.position), glm::max(bounds.max, corner.position)};
    }
    return bounds;
}

/// Keeps the part of a convex polygon where `distance` is not negative. `spare` is a scratch buffer.
template <class Corner, class Distance>
void CutPolygon(std::vector<Corner>& polygon, std::vector<Corner>& spare, Distance distance) {
    spare.clear();
    for (size_t index = 0; index < polygon.size(); ++index) {
        const Corner& from = polygon[index];
        const Corner& to = polygon[index + 1 < polygon.size() ? index + 1 : 0];
        const float fromDistance = distance(from);
        const float toDistance = distance(to);
        if (fromDistance >= 0) {
            spare.push_back(from);
        }
        if ((fromDistance > 0 && toDistance < 0) || (fromDistance < 0 && toDistance > 0)) {
            spare.push_back(Between(from, to, fromDistance / (fromDistance - toDistance)));
        }
    }
    polygon.swap(spare);
}

/// Keeps the part that lies in `area`. `bounds` are the polygon's.
template <class Corner>
void ClipPolygon(std::vector<Corner>& polygon, std::vector<Corner>& spare, const Rect& bounds,
                 const Rect& area) {
    const auto cutAt = [&](int axis, float edge, float inwards) {
        const auto distance = [&](const Corner& corner) { return inwards * (corner.position[axis] - edge); };
        CutPolygon(polygon, spare, distance);

        // The new corners lie on the edge exactly, whatever the rounding.
        constexpr float kRoundingError = 0.002f;
        for (Corner& corner : polygon) {
            if (distance(corner) < kRoundingError) {
                corner.position[axis] = edge;
            }
        }
    };

    for (int axis = 0; axis < 2; ++axis) {
        if (bounds.min[axis] < area.min[axis]) {
            cutAt(axis, area.min[axis], 1);
        }
        if (bounds.max[axis] > area.max[axis]) {
            cutAt(axis, area.max[axis], -1);
        }
    }
}

} // namespace plum
