#pragma once

#include "engine/graphics/graphic.h"
#include "engine/graphics/sprite.h"

#include <optional>

namespace plum {

/// Cuts its object's graphics and its subtree off at the object's rectangle. It costs no draw call.
class ClipRect : public DrawComponent {
public:
    ClipRect() : DrawComponent(Role::ClipRect) {}

    /// Always axis-aligned: for a rotated object it is the bounding box.
    Rect WorldArea() const { return fixedArea ? *fixedArea : Owner()->WorldRect(); }

    /// A rectangle of the world to use in place of the object's own: for a piece that moves through a gate.
    std::optional<Rect> fixedArea;
};

/// Lets its object's descendants show only inside a picture's shape, or only outside it. It is drawn through
/// textures of its own, so prefer a `ClipRect` where that will do.
class Mask : public DrawComponent {
public:
    Mask() : DrawComponent(Role::Mask) {}

    /// In the object's own space: its rectangle, or the sprite at its world size when it has none.
    Rect Area() const;
    void DrawShape(Painter& painter) const;
    bool Shows(Vec2 world) const;

    /// Without one, the shape is that of the `Image` or `SpriteRenderer` on the same object.
    Sprite sprite;
    bool inverted = false;

    FIELDS(Mask, sprite, inverted);

private:
    Sprite Shape() const;
};

/// Whether a clip rectangle or a mask hides what `object` has at a point of its world.
bool IsClippedAway(const SceneObject* object, Vec2 world);

} // namespace plum
