#include "engine/effects/trail.h"

#include "engine/graphics/mesh_renderer.h"
#include "engine/time/clock.h"

#include <array>

namespace plum {
namespace {

/// One cross-section of the ribbon.
struct Rib {
    Vertex left;
    Vertex middle;
    Vertex right;
};

} // namespace

REGISTER_COMPONENT(Trail);

void Trail::OnLateUpdate() {
    const double now = GameClock().Time();
    std::erase_if(points, [&](const Point& point) { return now - point.time > seconds; });

    const Vec2 here = Owner()->WorldPosition();
    if (emitting && (points.empty() || points.back().position != here)) {
        points.push_back({here, now});
    }
}

void Trail::Draw(Painter& painter) {
    if (points.size() < 2 || seconds <= 0) {
        return;
    }
    const float scale = glm::length(painter.Space().xAxis);
    painter.SetSpace({});

    const double now = GameClock().Time();
    const auto ribAt = [&](size_t index) {
        const Vec2 point = points[index].position;
        const Vec2 before = points[index > 0 ? index - 1 : index].position;
        const Vec2 after = points[std::min(index + 1, points.size() - 1)].position;
        const float age = Clamp01(static_cast<float>(now - points[index].time) / seconds);
        const Vec2 left = MitreAt(before, point, after) * (Lerp(startWidth, endWidth, age) * scale / 2);
        const Color tint = Lerp(kWhite, endColor, age);
        const Color edgeTint = sprite ? tint : tint.WithAlpha(0);
        return Rib{{point + left, {1 - age, 1}, edgeTint},
                   {point, {1 - age, 0.5f}, tint},
                   {point - left, {1 - age, 0}, edgeTint}};
    };

    Rib from = ribAt(0);
    for (size_t index = 1; index < points.size(); ++index) {
        const Rib to = ribAt(index);
        painter.DrawPolygon(sprite, std::array{from.left, from.middle, to.middle, to.left});
        painter.DrawPolygon(sprite, std::array{from.right, from.middle, to.middle, to.right});
        from = to;
    }
}

} // namespace plum
