#include "engine/base/math.h"

#include <fmt/format.h>

#include <charconv>
#include <cmath>

namespace plum {

float InverseLerp(float from, float to, float value) {
    return from == to ? 0 : Clamp01((value - from) / (to - from));
}

Vec3 QuadraticBezier(Vec3 from, Vec3 control, Vec3 to, float amount) {
    return Lerp(Lerp(from, control, amount), Lerp(control, to, amount), amount);
}

Vec2 Rotated(Vec2 vector, float degrees) {
    return Affine::From(Vec2(0), degrees, Vec2(1)).Vector(vector);
}

float AngleOf(Vec2 direction) {
    return std::atan2(direction.y, direction.x) / kDegreesToRadians;
}

bool PolygonContains(std::span<const Vec2> polygon, Vec2 point) {
    bool inside = false;
    for (size_t index = 0; index < polygon.size(); ++index) {
        const Vec2 a = polygon[index];
        const Vec2 b = polygon[(index + 1) % polygon.size()];
        const bool spansHeight = (a.y > point.y) != (b.y > point.y);
        if (spansHeight && point.x < a.x + (b.x - a.x) * (point.y - a.y) / (b.y - a.y)) {
            inside = !inside;
        }
    }
    return inside;
}

std::optional<Color> Color::Parse(std::string_view text) {
    static constexpr std::pair<std::string_view, Color> kNamed[] = {
        {"white", kWhite},           {"black", kBlack},
        {"clear", kClear},           {"red", {1, 0, 0}},
        {"green", {0, 0.5f, 0}},     {"blue", {0, 0, 1}},
        {"yellow", {1, 0.92f, 0}},   {"orange", {1, 0.65f, 0}},
        {"purple", {0.5f, 0, 0.5f}}, {"grey", {0.5f, 0.5f, 0.5f}},
    };
    for (const auto& [name, color] : kNamed) {
        if (text == name) {
            return color;
        }
    }

    if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9)) {
        return std::nullopt;
    }

    uint32_t bits = 0;
    const char* end = text.data() + text.size();
    if (std::from_chars(text.data() + 1, end, bits, 16).ptr != end) {
        return std::nullopt;
    }
    if (text.size() == 7) {
        bits = bits << 8 | 0xff;
    }

    const auto channel = [bits](int shift) { return static_cast<float>(bits >> shift & 0xff) / 255; };
    return Color{channel(24), channel(16), channel(8), channel(0)};
}

std::string Color::ToHex() const {
    const auto byte = [](float channel) { return std::lround(Clamp01(channel) * 255); };
    return fmt::format("#{:02x}{:02x}{:02x}{:02x}", byte(r), byte(g), byte(b), byte(a));
}

Affine Affine::From(Vec2 position, float degrees, Vec2 scale) {
    if (degrees == 0) {
        return {{scale.x, 0}, {0, scale.y}, position};
    }

    const float sine = std::sin(degrees * kDegreesToRadians);
    const float cosine = std::cos(degrees * kDegreesToRadians);
    return {Vec2(cosine, sine) * scale.x, Vec2(-sine, cosine) * scale.y, position};
}

Affine Affine::Inverse() const {
    const float determinant = xAxis.x * yAxis.y - yAxis.x * xAxis.y;
    if (std::abs(determinant) < 1e-20f) {
        return {Vec2(0), Vec2(0), Vec2(0)};
    }

    Affine inverse{Vec2(yAxis.y, -xAxis.y) / determinant, Vec2(-yAxis.x, xAxis.x) / determinant};
    inverse.origin = -inverse.Vector(origin);
    return inverse;
}

Rect Affine::BoundsOf(const Rect& rect) const {
    const Vec2 size = rect.Size();
    return Rect::Around(Point(rect.Center()), glm::abs(xAxis) * size.x + glm::abs(yAxis) * size.y);
}

} // namespace plum
