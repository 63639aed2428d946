#pragma once

#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

#include <algorithm>
#include <optional>
#include <span>
#include <string>
#include <string_view>

namespace plum {

/// x grows to the right and y upwards; a smaller z is nearer to the viewer.
using Vec2 = glm::vec2;
using Vec3 = glm::vec3;

inline constexpr float kPi = 3.14159265358979f;
inline constexpr float kDegreesToRadians = kPi / 180;

template <class T>
T Lerp(const T& from, const T& to, float amount) {
    return from + (to - from) * amount;
}

inline float Clamp01(float value) {
    return std::clamp(value, 0.0f, 1.0f);
}

/// Where `value` lies between `from` (0) and `to` (1), clamped; 0 for an empty range.
float InverseLerp(float from, float to, float value);
Vec3 QuadraticBezier(Vec3 from, Vec3 control, Vec3 to, float amount);
/// Turns counter-clockwise.
Vec2 Rotated(Vec2 vector, float degrees);
/// Degrees counter-clockwise from the x axis.
float AngleOf(Vec2 direction);
bool PolygonContains(std::span<const Vec2> polygon, Vec2 point);

/// Channels run from 0 to 1 and are not premultiplied. In data: "#rrggbb" or "#rrggbbaa".
struct Color {
    float r = 1;
    float g = 1;
    float b = 1;
    float a = 1;

    /// Reads "#rrggbb", "#rrggbbaa", or one of a few plain names ("white", "red", "clear", ...).
    static std::optional<Color> Parse(std::string_view text);
    std::string ToHex() const;

    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }

    bool operator==(const Color&) const = default;

    constexpr Color operator+(const Color& o) const { return {r + o.r, g + o.g, b + o.b, a + o.a}; }

    constexpr Color operator-(const Color& o) const { return {r - o.r, g - o.g, b - o.b, a - o.a}; }

    constexpr Color operator*(const Color& o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }

    constexpr Color operator*(float f) const { return {r * f, g * f, b * f, a * f}; }
};

inline constexpr Color kWhite{1, 1, 1, 1};
inline constexpr Color kBlack{0, 0, 0, 1};
inline constexpr Color kClear{0, 0, 0, 0};

/// An axis-aligned rectangle from its lower left to its upper right corner.
struct Rect {
    Vec2 min{0};
    Vec2 max{0};

    static Rect Around(Vec2 center, Vec2 size) { return {center - size * 0.5f, center + size * 0.5f}; }

    Vec2 Size() const { return max - min; }

    Vec2 Center() const { return (min + max) * 0.5f; }

    bool IsEmpty() const { return max.x <= min.x || max.y <= min.y; }

    bool Contains(Vec2 p) const { return p.x >= min.x && p.x <= max.x && p.y >= min.y && p.y <= max.y; }

    Rect Intersection(const Rect& other) const {
        return {glm::max(min, other.min), glm::min(max, other.max)};
    }

    bool operator==(const Rect&) const = default;
};

/// A 2D affine transform: where the unit axes and the origin of one space lie in another.
struct Affine {
    Vec2 xAxis{1, 0};
    Vec2 yAxis{0, 1};
    Vec2 origin{0, 0};

    /// Scales, then rotates, then moves.
    static Affine From(Vec2 position, float degrees, Vec2 scale);

    Vec2 Vector(Vec2 vector) const { return xAxis * vector.x + yAxis * vector.y; }

    Vec2 Point(Vec2 point) const { return Vector(point) + origin; }

    /// `inner` first, then this.
    Affine operator*(const Affine& inner) const {
        return {Vector(inner.xAxis), Vector(inner.yAxis), Point(inner.origin)};
    }

    /// A transform with a scale of 0 has no inverse; the result then maps every point to the origin.
    Affine Inverse() const;
    Rect BoundsOf(const Rect& rect) const;
};

} // namespace plum
