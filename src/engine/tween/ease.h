#pragma once

#include "engine/data/fields.h"

#include <vector>

namespace plum {

NAMED_ENUM(Ease, Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic,
           InOutCubic, InQuart, OutQuart, InOutQuart, InExpo, OutExpo, InBack, OutBack, InOutBack, OutElastic,
           OutBounce);

/// What a tween uses when nothing else is asked for.
inline constexpr Ease kDefaultEase = Ease::OutQuad;

/// Maps progress from 0 to 1 onto eased progress, which may overshoot.
float ApplyEase(Ease ease, float progress);

/// A designer's curve. In data it is the name of an ease, or keys `[[time, value], ...]` that are joined
/// smoothly and without overshooting them. An empty curve is the straight line from (0, 0) to (1, 1).
class Curve {
public:
    Curve() = default;

    Curve(Ease standard) : ease(standard) {}

    explicit Curve(std::vector<Vec2> curveKeys) : keys(std::move(curveKeys)) {}

    /// Before the first and after the last key the curve is flat.
    float Evaluate(float time) const;

    /// The time of the last key.
    float Duration() const { return keys.empty() ? 1 : keys.back().x; }

private:
    float SlopeAt(size_t key) const;

    Ease ease = Ease::Linear;
    std::vector<Vec2> keys;
};

template <>
struct Codec<Curve> {
    static void Read(Curve& value, const Json& json, ReadContext& context);
};

} // namespace plum
