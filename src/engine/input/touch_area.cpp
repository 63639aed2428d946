#include "engine/input/touch_area.h"

#include "engine/base/per_game.h"
#include "engine/game.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/canvas_group.h"
#include "engine/graphics/clipping.h"
#include "engine/graphics/draw_rank.h"
#include "engine/graphics/sprite_renderer.h"
#include "engine/input/event_system.h"

namespace plum {

REGISTER_COMPONENT(TouchArea);

namespace {

struct ShownAreas {
    std::vector<TouchArea*> list;
};

Rect Widened(const Rect& rect, float margin) {
    return {rect.min - margin, rect.max + margin};
}

bool IsUnder(const TouchArea& area, Vec2 world) {
    const SceneObject* object = area.Owner();
    const Affine toWorld = object->LocalToWorld();
    const bool scaledToNothing = toWorld.xAxis == Vec2(0) || toWorld.yAxis == Vec2(0);

    return !scaledToNothing && area.Contains(toWorld.Inverse().Point(world)) && !object->IsDoomed() &&
           CanvasGroup::Above(object).blocksTouches && !IsClippedAway(object, world);
}

} // namespace

bool TouchArea::Contains(Vec2 local) const {
    switch (shape) {
    case TouchShape::Circle: return glm::distance(local, center) <= radius + padding;
    case TouchShape::Polygon: return PolygonContains(points, local);
    case TouchShape::Sprite: {
        const auto* picture = Owner()->GetComponent<SpriteRenderer>();
        return picture && picture->Covers(Owner()->LocalToWorld().Point(local));
    }
    default: return !Bounds().IsEmpty() && Bounds().Contains(local);
    }
}

Rect TouchArea::Bounds() const {
    switch (shape) {
    case TouchShape::Rectangle: return Widened(Owner()->LocalRect(), padding);
    case TouchShape::Box: return Widened(Rect::Around(center, size), padding);
    case TouchShape::Circle: return Widened({center, center}, radius + padding);
    case TouchShape::Sprite: {
        const auto* picture = Owner()->GetComponent<SpriteRenderer>();
        return picture ? picture->LocalBounds() : Rect{};
    }
    case TouchShape::Polygon: break;
    }

    Rect bounds = points.empty() ? Rect{} : Rect{points[0], points[0]};
    for (const Vec2 point : points) {
        bounds = {glm::min(bounds.min, point), glm::max(bounds.max, point)};
    }
    return bounds;
}

Vec2 TouchArea::Middle() const {
    constexpr int kRings = 8;
    constexpr int kSpokes = 12;
    const Rect bounds = Bounds();

    // The middle of an arch or a lamp is empty: search outwards from it.
    for (int ring = 0; ring < kRings; ++ring) {
        const Vec2 reach = bounds.Size() * (0.5f * ring / kRings);
        for (int spoke = 0; spoke < kSpokes; ++spoke) {
            const Vec2 point = bounds.Center() + reach * Rotated({1, 0}, 360.0f * spoke / kSpokes);
            if (Contains(point)) {
                return point;
            }
        }
    }
    return bounds.Center();
}

void TouchArea::OnShow() {
    PerGame<ShownAreas>().list.push_back(this);
}

void TouchArea::OnHide() {
    std::erase(PerGame<ShownAreas>().list, this);
}

TouchHit HitTest(Vec2 screen) {
    // A full-screen ad must stay closable, even if the scene under it has switched touches off.
    const bool isDeaf = !EventSystem::TakesTouches() && !Game::Current().IsHeld();
    if (isDeaf || !Viewport().Contains(screen)) {
        return {};
    }

    TouchHit front;
    DrawRank frontRank;
    for (TouchArea* area : PerGame<ShownAreas>().list) {
        Camera* camera = Camera::For(area->Owner());
        if (!camera || !camera->IsActiveAndEnabled() || !IsUnder(*area, camera->ScreenToWorld(screen))) {
            continue;
        }

        DrawRank rank = DrawRank::Of(area->Owner());
        if (!front.area || frontRank < rank) {
            front = {area, camera};
            frontRank = std::move(rank);
        }
    }

    const bool standsStill = Game::Current().IsHeld() && front.area &&
                             !front.area->Owner()->IsInside(Game::Current().HoldExempt());
    return standsStill ? TouchHit() : front;
}

} // namespace plum
