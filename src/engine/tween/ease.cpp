/*
 * Shapes progress for tweens, by a named formula or through a designer's keys. Apart from
 * OutElastic and OutBounce, the formulas are written in their "in" form, from which Out and InOut
 * derive the others. Curve::Evaluate uses these formulas when it has no keys, and otherwise joins
 * the two neighbouring keys by a cubic with slopes from SlopeAt. Its binary search needs keys
 * sorted by time, which Read checks.
 */
#include "engine/tween/ease.h"

#include <algorithm>
#include <cmath>

namespace plum {
namespace {

/// Makes a "back" ease overshoot by a tenth.
constexpr float kOvershoot = 1.70158f;

float Sine(float t) {
    return 1 - std::cos(t * kPi / 2);
}

float Quad(float t) {
    return t * t;
}

float Cubic(float t) {
    return t * t * t;
}

float Quart(float t) {
    return t * t * t * t;
}

float Expo(float t) {
    // Gives 2^-10, about 0.001, at t = 0; ApplyEase supplies the exact 0.
    return std::exp2(10 * (t - 1));
}

float Back(float t) {
    return t * t * ((kOvershoot + 1) * t - kOvershoot);
}

/// Each half of an in-out ease covers half the way, so it needs more strength for the same overshoot.
float StrongBack(float t) {
    constexpr float kStrength = kOvershoot * 1.525f;
    return t * t * ((kStrength + 1) * t - kStrength);
}

float Out(float (*in)(float), float t) {
    // The "in" curve turned by half a turn: Quad at 0.25 becomes 1 - 0.75 * 0.75 = 0.4375.
    return 1 - in(1 - t);
}

float InOut(float (*in)(float), float t) {
    // Both halves give in(1) / 2 = 0.5 in the middle, so they join without a jump.
    return t < 0.5f ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2;
}

float OutElastic(float t) {
    constexpr float kPeriod = 0.3f;
    // At t = 0.15, half a period, the cosine is -1 and the value peaks near 1 + 2^-1.5, about
    // 1.35.
    return 1 - std::exp2(-10 * t) * std::cos(t * 2 * kPi / kPeriod);
}

/// A fall and three hops, each half as long as the one before.
float OutBounce(float t) {
    const float time = t * 2.75f;
    const auto hop = [time](float middle, float halfLength) {
        // A parabola that is 1 at both ends and lowest in the middle: the first hop dips to 1 -
        // 0.25 = 0.75, the next to 0.9375.
        return 1 + Quad(time - middle) - Quad(halfLength);
    };
    if (time < 1) {
        return Quad(time);
    }
    if (time < 2) {
        return hop(1.5f, 0.5f);
    }
    return time < 2.5f ? hop(2.25f, 0.25f) : hop(2.625f, 0.125f);
}

} // namespace

float ApplyEase(Ease ease, float t) {
    // The ends must be exact, which the formulas alone do not ensure, and progress outside the
    // range is clamped.
    if (t <= 0 || t >= 1) {
        return Clamp01(t);
    }

    switch (ease) {
    case Ease::Linear: return t;
    case Ease::InSine: return Sine(t);
    case Ease::OutSine: return Out(Sine, t);
    case Ease::InOutSine: return InOut(Sine, t);
    case Ease::InQuad: return Quad(t);
    case Ease::OutQuad: return Out(Quad, t);
    case Ease::InOutQuad: return InOut(Quad, t);
    case Ease::InCubic: return Cubic(t);
    case Ease::OutCubic: return Out(Cubic, t);
    case Ease::InOutCubic: return InOut(Cubic, t);
    case Ease::InQuart: return Quart(t);
    case Ease::OutQuart: return Out(Quart, t);
    case Ease::InOutQuart: return InOut(Quart, t);
    case Ease::InExpo: return Expo(t);
    case Ease::OutExpo: return Out(Expo, t);
    case Ease::InBack: return Back(t);
    case Ease::OutBack: return Out(Back, t);
    case Ease::InOutBack: return InOut(StrongBack, t);
    case Ease::OutElastic: return OutElastic(t);
    case Ease::OutBounce: return OutBounce(t);
    }
    return t;
}

float Curve::Evaluate(float time) const {
    if (keys.empty()) {
        return ApplyEase(ease, time);
    }

    // Finds the first key later than the time. Of keys that share a time the last one counts,
    // which makes a step, and the span below is never zero.
    const size_t next =
        std::ranges::upper_bound(keys, time, {}, [](Vec2 key) { return key.x; }) - keys.begin();
    if (next == 0 || next == keys.size()) {
        return next == 0 ? keys.front().y : keys.back().y;
    }

    // A cubic Hermite span between two keys.
    const Vec2 from = keys[next - 1];
    const Vec2 to = keys[next];
    const float span = to.x - from.x;
    const float t = (time - from.x) / span;
    // Slopes are per unit of time while t runs from 0 to 1, so the bend is scaled by the span.
    // Keys (0, 0) and (2, 4) at time 0.5 give 0.625 + 0.1875 * 2 = 1, on the straight line.
    const float bend = t * Quad(1 - t) * SlopeAt(next - 1) - Quad(t) * (1 - t) * SlopeAt(next);
    return Lerp(from.y, to.y, Quad(t) * (3 - 2 * t)) + bend * span;
}

float Curve::SlopeAt(size_t key) const {
    const auto slopeAfter = [this](size_t first) {
        const Vec2 step = keys[first + 1] - keys[first];
        return step.x > 0 ? step.y / step.x : 0;
    };
    if (key == 0 || key + 1 == keys.size()) {
        // An end key has one neighbour and takes the slope towards it. A single key never gets
        // here, as Evaluate returns its value first.
        return slopeAfter(key == 0 ? 0 : key - 1);
    }

    // Flat at a peak, else the harmonic mean, so the curve never overshoots its keys.
    const float before = slopeAfter(key - 1);
    const float after = slopeAfter(key);
    // Slopes 1 and 3 give 1.5, nearer to the gentler one; 1 and -1 give 0.
    return before * after > 0 ? 2 * before * after / (before + after) : 0;
}

void Codec<Curve>::Read(Curve& value, const Json& json, ReadContext& context) {
    if (json.IsText()) {
        Ease ease = Ease::Linear;
        Codec<Ease>::Read(ease, json, context);
        value = ease;
        return;
    }

    std::vector<Vec2> keys;
    Codec<std::vector<Vec2>>::Read(keys, json, context);
    if (std::ranges::is_sorted(keys, {}, [](Vec2 key) { return key.x; })) {
        value = Curve(std::move(keys));
    } else {
        // The curve keeps its earlier value in this case. Equal times pass the check.
        context.Fail("the keys of a curve must be in the order of their times");
    }
}

} // namespace plum
