#pragma once

// The road of the older world map.

#include "engine/scene/binding.h"
#include "engine/tween/ease.h"

#include <array>
#include <span>
#include <vector>

namespace plum {

/// A smooth way through points. `t` runs from 0 to 1, evenly over its spans; `u` evenly over its length.
class SplineRoad {
public:
    SplineRoad() = default;

    /// `samples` says how finely each span is measured.
    SplineRoad(std::vector<Vec3> controlPoints, int samples);

    static float LengthOf(std::span<const Vec3> points);

    bool IsLoop() const;
    Vec3 PointAt(float t) const;
    /// A unit vector.
    Vec3 HeadingAt(float t) const;

    float ParameterAt(float u) const { return uvLUT.Evaluate(u); }

    /// The `u` of one of its points.
    float ShareUpTo(int index) const;

private:
    std::vector<Vec3> points;
    Curve uvLUT;
    std::array<Curve, 3> headingLUT;
};

/// The road that things travel along at even speed, with a second one beside it for the food truck. Points
/// are given in the object's own space and answered in the world.
class MotionPath : public Component {
public:
    /// After `controlPoints` has changed.
    void Rebuild();

    float length() const { return SplineRoad::LengthOf(controlPoints); }

    /// In the object's own space.
    Vec3 centerPoint() const;

    float NormalizedUV(float u) const { return road.ParameterAt(u); }

    Vec3 PointOnPath(float t) const { return ToWorld(road.PointAt(t)); }

    Vec3 PointOnNormalizedPath(float u) const { return PointOnPath(NormalizedUV(u)); }

    Vec3 PointOnNormalizedPathTruck(float u) const;
    Vec3 NormalOnPath(float t) const;

    Vec3 NormalOnNormalizedPath(float u) const { return NormalOnPath(NormalizedUV(u)); }

    float GetNormalizedUV(int index) const { return road.ShareUpTo(index); }

    float GetNormalizedUVTruck(int index) const { return truckRoad.ShareUpTo(index); }

    std::vector<Vec3> controlPoints;
    int samples = 10;
    int stageindex = 0;

    std::vector<Vec3> truckPoints;
    bool looping = false;

    FIELDS(MotionPath, controlPoints, samples, stageindex);

private:
    // A path on a hidden map is asked before it is created.
    void OnLoaded() override { Rebuild(); }

    void OnCreate() override { Rebuild(); }

    Vec3 ToWorld(Vec3 local) const;

    SplineRoad road;
    SplineRoad truckRoad;
};

} // namespace plum
