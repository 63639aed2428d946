/*
 * Lays smooth roads through control points and answers where a traveller is and which way it
 * faces. Building a road samples its spline into lookup tables, one from share of length to spline
 * parameter and three for the heading's axes. Rebuild makes the main road and the truck's road
 * from the same points; a query then goes from share to parameter, to a local point, to the world.
 * Places and headings come from the last build, while the length is measured from the current
 * points.
 */
#include "older/motion/motion_path.h"

#include "engine/base/spline.h"

#include <numeric>

namespace plum {

REGISTER_COMPONENT(MotionPath);

namespace {

/// The truck drives above the road, on the side that is nearer to the middle of the map.
constexpr float kTruckTurnX = 220;
constexpr Vec2 kTruckOffset{140, 30};

// Needs at least one point.
bool IsClosed(std::span<const Vec3> points) {
    return glm::distance(points.front(), points.back()) < 1e-5f;
}

Vec3 SplinePoint(std::span<const Vec3> points, float t) {
    const int last = static_cast<int>(points.size()) - 1;
    // Beyond its ends a loop goes on across the seam, and any other way in a straight line.
    const auto at = [&](int index) {
        // A loop's last point repeats its first, so the neighbour lies one further in: with points
        // 0 to 4, index -1 reads 3 and index 5 reads 1.
        if (index < 0) {
            return IsClosed(points) ? points[last - 1] : 2.0f * points[0] - points[1];
        }
        if (index > last) {
            return IsClosed(points) ? points[1] : 2.0f * points[last] - points[last - 1];
        }
        return points[index];
    };

    // At t = 1 the clamp stays in the last span: with four points, 3 becomes span 2 and the
    // remainder 1 is that span's end. There must be two points or more.
    const int span = std::clamp(static_cast<int>(t * last), 0, last - 1);
    return CatmullRom(at(span - 1), at(span), at(span + 1), at(span + 2), t * last - span);
}

} // namespace

SplineRoad::SplineRoad(std::vector<Vec3> controlPoints, int samples) : points(std::move(controlPoints)) {
    const int steps = (static_cast<int>(points.size()) - 1) * std::max(samples, 2);
    const float length = LengthOf(points);

    std::vector<Vec2> uvKeys{{0, 0}};
    std::array<std::vector<Vec2>, 3> headingKeys;
    float covered = 0;
    for (int step = 1; step <= steps; ++step) {
        const float t = static_cast<float>(step) / steps;
        const Vec3 move = PointAt(t) - PointAt(static_cast<float>(step - 1) / steps);
        // Normalizing a move of no length would divide by zero, so points that coincide get a zero
        // heading.
        const Vec3 heading = glm::length(move) > 1e-5f ? glm::normalize(move) : Vec3(0);
        covered += glm::length(move);
        // The sum and the full length are sampled at different steps and may differ a little, so
        // the last key is set to exactly 1.
        uvKeys.emplace_back(step < steps ? covered / length : 1, t);

        for (int axis = 0; axis < 3; ++axis) {
            headingKeys[axis].emplace_back(t, heading[axis]);
            // Heading keys start one step in, since each needs a move behind it. A loop also gets
            // its final heading at 0, so that the direction agrees across the seam.
            if (step == steps && IsLoop()) {
                headingKeys[axis].emplace(headingKeys[axis].begin(), 0, heading[axis]);
            }
        }
    }

    uvLUT = Curve(std::move(uvKeys));
    std::ranges::transform(headingKeys, headingLUT.begin(), [](const auto& keys) { return Curve(keys); });
}

float SplineRoad::LengthOf(std::span<const Vec3> points) {
    constexpr int kSamplesPerPoint = 20;

    // Fewer than two points make no span and measure 0, which is how ShareUpTo gives 0 for index
    // 0.
    const int steps = points.size() < 2 ? 0 : kSamplesPerPoint * static_cast<int>(points.size());
    float length = 0;
    for (int step = 0; step < steps; ++step) {
        length += glm::distance(SplinePoint(points, static_cast<float>(step) / steps),
                                SplinePoint(points, static_cast<float>(step + 1) / steps));
    }
    return length;
}

bool SplineRoad::IsLoop() const {
    return IsClosed(points);
}

Vec3 SplineRoad::PointAt(float t) const {
    return SplinePoint(points, t);
}

Vec3 SplineRoad::HeadingAt(float t) const {
    return {headingLUT[0].Evaluate(t), headingLUT[1].Evaluate(t), headingLUT[2].Evaluate(t)};
}

float SplineRoad::ShareUpTo(int index) const {
    const size_t count = std::clamp<size_t>(index + 1, 0, points.size());
    return LengthOf(std::span(points).first(count)) / LengthOf(points);
}

void MotionPath::Rebuild() {
    if (controlPoints.size() < 2) {
        // The fallback is written into the control points themselves, so that length and
        // centerPoint see it too.
        controlPoints = {{-5, 0, 0}, {5, 0, 0}};
    }

    truckPoints.clear();
    for (const Vec3 point : controlPoints) {
        // A point at x = 300 goes left to 160, and one at x = 100 goes right to 240.
        const float side = point.x > kTruckTurnX ? -1 : 1;
        truckPoints.push_back(point + Vec3(side * kTruckOffset.x, kTruckOffset.y, 0));
    }

    road = SplineRoad(controlPoints, samples);
    truckRoad = SplineRoad(truckPoints, samples);
    looping = road.IsLoop();
}

Vec3 MotionPath::centerPoint() const {
    return std::reduce(controlPoints.begin(), controlPoints.end(), Vec3(0)) /
           static_cast<float>(controlPoints.size());
}

Vec3 MotionPath::PointOnNormalizedPathTruck(float u) const {
    // The share is of the truck road's own length, so the same value on the main road need not lie
    // right beside it.
    return ToWorld(truckRoad.PointAt(truckRoad.ParameterAt(u)));
}

Vec3 MotionPath::NormalOnPath(float t) const {
    const Vec3 heading = road.HeadingAt(t);
    // Only the flat part turns with the object; z passes through as it is.
    return {Rotated(heading, Owner()->WorldRotation()), heading.z};
}

Vec3 MotionPath::ToWorld(Vec3 local) const {
    return {Owner()->LocalToWorld().Point(local), Owner()->WorldPosition().z + local.z};
}

} // namespace plum
