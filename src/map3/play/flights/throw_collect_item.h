#pragma once

#include "engine/scene/binding.h"

namespace plum {

/// Flies its object from the board to a goal's icon. It only moves and scales the object: the level loop
/// counts the piece and removes it when the time is up.
///
/// The places are points of the world but are written as local positions, so the object must hang under a
/// node at the origin with scale 1.
class ThrowCollectItem : public Component {
public:
    void SetupAnimation(Vec3 begin, Vec3 target, float duration, float delayTime);

protected:
    /// Works out what is particular to this flight, once its two ends are known.
    virtual void Prepare(float /*duration*/) {}

    /// `progress` runs from 0 to 1. By default the path is a curve that bends towards `controlPosition`.
    virtual Vec2 PlaceAt(float progress) const;

    /// Scales and turns the object, once a frame.
    virtual void Pose(float /*progress*/) {}

    Vec3 beginPosition{0};
    Vec3 controlPosition{0};
    Vec3 targetPosition{0};

private:
    Routine FlyToTarget(float duration, float delayTime);
};

/// A high curve, on which the piece swells and spins.
class ThrownCollectCandy : public ThrowCollectItem {
    void Prepare(float duration) override;
    void Pose(float progress) override;

    /// Degrees a second.
    float rotationSpeed = 0;
};

/// Rises straight up at first, and swells on the way.
class ThrownCollectLiteChip : public ThrowCollectItem {
    void Prepare(float duration) override;
    void Pose(float progress) override;
};

/// For a large figure, whose picture is on its first child: it grows, then shrinks to the size of an icon.
class ThrownCollectGinger : public ThrowCollectItem {
    void Prepare(float duration) override;
    void Pose(float progress) override;

    float startScale = 1;
    float goalScale = 1;
};

/// A straight line that slows down towards the icon.
class ThrownCollectBringdown : public ThrowCollectItem {
    Vec2 PlaceAt(float progress) const override;
};

/// 0 at both ends of a flight, and 1 halfway.
float FlightArc(float progress);

} // namespace plum
