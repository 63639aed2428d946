#pragma once

#include "engine/scene/binding.h"

#include <optional>

namespace plum {

/// Turns its object forever: `"Spin": -30`.
class Spin : public Component {
public:
    /// Degrees a second, counter-clockwise.
    float speed = 30;

    FIELDS(Spin, speed);

private:
    void OnUpdate() override;
};

/// An idle animation: the object swells, bobs and sways around its current pose. The motion is added to what
/// code and tweens set, and is removed again when the component is hidden or disabled.
class Breathe : public Component {
public:
    /// How far the scale swings each way: 0.03 is three per cent. Opposite signs squash and stretch.
    Vec2 scale{0};
    /// How far the position swings each way.
    Vec2 bob{0};
    /// Degrees each way.
    float sway = 0;
    /// Seconds for one breath.
    float period = 2;
    /// The starting phase, from 0 to 1. Random by default, so that neighbours do not move in step.
    std::optional<float> phase;

    FIELDS(Breathe, scale, bob, sway, period, phase);

private:
    void OnShow() override;
    void OnHide() override;
    void OnLateUpdate() override;
    void Apply(float swing);

    /// One animated property: its value without the motion, and the value that was last written.
    template <class T>
    struct Share {
        T rest{};
        std::optional<T> written;

        /// If other code has changed the property since, that value becomes the new rest value.
        T RestOf(T current) {
            if (written != current) {
                rest = current;
            }
            return rest;
        }
    };

    Share<Vec2> scaleShare;
    Share<Vec2> positionShare;
    Share<float> rotationShare;
    float startPhase = 0;
    float time = 0;
};

} // namespace plum
