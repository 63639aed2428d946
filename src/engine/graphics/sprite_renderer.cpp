#include "engine/graphics/sprite_renderer.h"

#include "engine/graphics/painter.h"

#include <array>

namespace plum {
namespace {

/// The share of the height over which one picture fades into the other.
constexpr float kWipeBand = 0.08f;

/// Draws the rows of a picture between two heights, with an alpha that runs from one to the other.
void DrawRows(Painter& painter, Sprite sprite, const Rect& bounds, Vec2 heights, Vec2 alphas) {
    const auto corner = [&](float across, int end) {
        const float y = std::clamp(heights[end], bounds.min.y, bounds.max.y);
        const float alpha = Lerp(alphas[0], alphas[1], InverseLerp(heights[0], heights[1], y));
        return Vertex{{Lerp(bounds.min.x, bounds.max.x, across), y},
                      {across, InverseLerp(bounds.min.y, bounds.max.y, y)},
                      kWhite.WithAlpha(alpha)};
    };
    if (sprite && heights[0] < heights[1]) {
        painter.DrawPolygon(sprite, std::array{corner(0, 0), corner(1, 0), corner(1, 1), corner(0, 1)});
    }
}

} // namespace

REGISTER_COMPONENT(SpriteRenderer);

void SpriteRenderer::Draw(Painter& painter) {
    if (flipX || flipY) {
        painter.SetSpace(painter.Space() * Affine::From({0, 0}, 0, Mirror()));
    }

    const Rect bounds = BoundsOf(sprite);
    if (wipe >= 1) {
        if (sprite) {
            painter.DrawSprite(sprite, bounds);
        }
        return;
    }

    // Each picture is whole where the other one fades, so the band never turns see-through.
    const Rect oldBounds = wipeFrom ? BoundsOf(wipeFrom) : bounds;
    const float bottom = std::min(bounds.min.y, oldBounds.min.y);
    const float top = std::max(bounds.max.y, oldBounds.max.y);
    const float band = kWipeBand * (top - bottom);
    const float edge = Lerp(bottom - band, top + band, Clamp01(wipe));
    DrawRows(painter, wipeFrom, oldBounds, {edge - band, edge}, {0, 1});
    DrawRows(painter, wipeFrom, oldBounds, {edge, top}, {1, 1});
    DrawRows(painter, sprite, bounds, {bottom, edge}, {1, 1});
    DrawRows(painter, sprite, bounds, {edge, edge + band}, {1, 0});
}

Rect SpriteRenderer::LocalBounds() const {
    return Affine::From({0, 0}, 0, Mirror()).BoundsOf(BoundsOf(sprite));
}

bool SpriteRenderer::Covers(Vec2 world) const {
    return sprite.Covers(BoundsOf(sprite), Owner()->WorldToLocal(world) * Mirror());
}

Rect SpriteRenderer::BoundsOf(Sprite picture) const {
    return size ? Rect{-picture.Pivot() * *size, (1.0f - picture.Pivot()) * *size} : picture.WorldBounds();
}

} // namespace plum
