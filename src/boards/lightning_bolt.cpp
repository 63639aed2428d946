#include "boards/lightning_bolt.h"

#include "engine/base/random.h"
#include "engine/graphics/painter.h"

#include <array>
#include <cmath>

namespace plum {

REGISTER_COMPONENT(LightningBolt);

namespace {

/// Draws a ribbon along `points`, with the colour `middle` on its centre line, fading out towards both edges.
void DrawRibbon(Painter& painter, std::span<const Vec2> points, Vec2 halfWidth, Color middle) {
    const Color edge = middle.WithAlpha(0);
    for (size_t index = 1; index < points.size(); ++index) {
        const Vec2 from = points[index - 1];
        const Vec2 to = points[index];
        for (const Vec2 side : {halfWidth, -halfWidth}) {
            const std::array<Vertex, 4> corners{
                {{from, {}, middle}, {to, {}, middle}, {to + side, {}, edge}, {from + side, {}, edge}}};
            painter.DrawPolygon({}, corners);
        }
    }
}

} // namespace

float LightningBolt::Strike(Vec2 to, float seconds) {
    target = to;
    startTime = GameClock().Time();
    reachTime = seconds;
    seed = LooksRandom().Next();
    return reachTime + linger;
}

void LightningBolt::Draw(Painter& painter) {
    constexpr int kMostStrides = 32;
    constexpr float kShapesPerSecond = 20;

    const auto age = static_cast<float>(GameClock().Time() - startTime);
    const Vec2 tip = Owner()->WorldToLocal(target) * ApplyEase(Ease::OutQuad, Clamp01(age / reachTime));
    const float length = glm::length(tip);
    if (length < width) {
        return;
    }

    Random zigzag(seed + static_cast<uint64_t>(age * kShapesPerSecond));
    const Vec2 across = Rotated(tip / length, 90);
    const int strides = std::clamp(static_cast<int>(length / stride), 2, kMostStrides);
    std::array<Vec2, kMostStrides + 1> points{};
    for (int index = 0; index <= strides; ++index) {
        const float along = static_cast<float>(index) / static_cast<float>(strides);
        const float freedom = std::min(1.0f, 2 * std::sin(kPi * along));
        points[index] = tip * along + across * (freedom * zigzag.Range(-jitter, jitter));
    }

    const std::span<const Vec2> line(points.data(), strides + 1);
    const float strength = 1 - InverseLerp(reachTime + linger / 2, reachTime + linger, age);
    painter.SetColor(kWhite);
    DrawRibbon(painter, line, across * (glowWidth / 2), color.WithAlpha(strength));
    DrawRibbon(painter, line, across * width, kWhite.WithAlpha(strength));
}

} // namespace plum
