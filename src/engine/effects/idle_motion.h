#pragma once

#include "engine/scene/binding.h"

#include <optional>

namespace plum {

/// Turns its object for ever: `"Spin": -30`.
class Spin : public Component {
public:
    /// Degrees a second, counter-clockwise.
    float speed = 30;

    FIELDS(Spin, speed);

private:
    void OnUpdate() override;
};

/// Keeps a waiting thing alive: it swells, bobs and sways around the pose its object has. It adds to what
/// code and tweens do to the object, and takes its share back when it is hidden or disabled.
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
    /// Where in the breath it begins, from 0 to 1; by default anywhere, so that neighbours differ.
    std::optional<float> phase;

    FIELDS(Breathe, scale, bob, sway, period, phase);

private:
    void OnShow() override;
    void OnHide() override;
    void OnLateUpdate() override;
    void Apply(float swing);

    /// What it last left in a property, and what was there without its share.
    template <class T>
    struct Share {
        T rest{};
        std::optional<T> written;

        /// A value that somebody else has written since becomes the new rest.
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
