#include "engine/graphics/hole_overlay.h"

#include "engine/graphics/camera.h"
#include "engine/graphics/painter.h"
#include "engine/graphics/shown_sprite.h"
#include "engine/graphics/sprite_renderer.h"

namespace plum {

REGISTER_COMPONENT(HoleOverlay);

Rect Hole::Area() const {
    return Rect::Around(center, shape == HoleShape::Circle ? Vec2(std::max(size.x, size.y)) : size);
}

// Only a box round the holes needs a sheet of its own to cut them out of; the rest is plain colour.
void HoleOverlay::Draw(Painter& painter) {
    const Affine ownSpace = painter.Space();
    const Rect view = painter.WorldView();
    const float edge = softness * ownSpace.Inverse().BoundsOf(view).Size().y;
    const Rect box = painter.OnWholePixels(ownSpace.BoundsOf(AreaOfHoles(edge))).Intersection(view);

    painter.SetSpace({});
    if (holes.empty() || box.IsEmpty()) {
        painter.DrawSprite({}, view);
        return;
    }
    for (const Rect& side : {Rect{view.min, {view.max.x, box.min.y}}, Rect{{view.min.x, box.max.y}, view.max},
                             Rect{{view.min.x, box.min.y}, {box.min.x, box.max.y}},
                             Rect{{box.max.x, box.min.y}, {view.max.x, box.max.y}}}) {
        if (!side.IsEmpty()) {
            painter.DrawSprite({}, side);
        }
    }

    painter.BeginSheet(box);
    painter.DrawSprite({}, box);
    painter.BeginErasing();
    painter.SetSpace(ownSpace);
    for (const Hole& hole : holes) {
        const Rect area = hole.Area();
        if (hole.shape == HoleShape::Picture) {
            painter.DrawSprite(hole.sprite, area);
        } else if (!area.IsEmpty()) {
            painter.DrawRoundedRect(area, hole.shape == HoleShape::Circle ? area.Size().x : hole.radius,
                                    edge);
        }
    }
    painter.EndSheet();
}

/// With their soft edges.
Rect HoleOverlay::AreaOfHoles(float edge) const {
    Rect all;
    for (const Hole& hole : holes) {
        const Rect area = Rect::Around(hole.center, hole.Area().Size() + edge);
        all = all.IsEmpty() ? area : Rect{glm::min(all.min, area.min), glm::max(all.max, area.max)};
    }
    return all;
}

Hole& HoleOverlay::AddHole(HoleShape shape, const Camera* camera, const Rect& worldArea) {
    const Camera* own = Camera::For(Owner());
    const auto toLocal = [&](Vec2 world) {
        return Owner()->WorldToLocal(own ? own->PointSeenBy(camera, world) : world);
    };
    const Rect area{toLocal(worldArea.min), toLocal(worldArea.max)};
    return holes.emplace_back(Hole{.shape = shape, .center = area.Center(), .size = glm::abs(area.Size())});
}

Hole& HoleOverlay::AddHole(HoleShape shape, const SceneObject* over) {
    const SpriteRenderer* renderer = over->GetComponent<SpriteRenderer>();
    Hole& hole = AddHole(shape, Camera::For(over), renderer ? renderer->WorldBounds() : over->WorldRect());
    hole.sprite = ShownSprite(over);
    return hole;
}

bool HoleOverlay::IsOpenAt(Vec2 world) const {
    const Vec2 point = Owner()->WorldToLocal(world);
    return std::ranges::any_of(holes, [&](const Hole& hole) {
        const Rect area = hole.Area();
        if (hole.shape == HoleShape::Circle) {
            return glm::distance(point, hole.center) <= area.Size().x / 2;
        }
        return hole.shape == HoleShape::Picture && hole.sprite ? hole.sprite.Covers(area, point)
                                                               : area.Contains(point);
    });
}

} // namespace plum
