#pragma once

#include "engine/scene/binding.h"

#include <vector>

namespace plum {

class Camera;

/// `Rectangle` is the object's own; `Sprite` is the outline of the `SpriteRenderer` beside the area.
NAMED_ENUM(TouchShape, Rectangle, Box, Circle, Polygon, Sprite);

/// A part of the screen that takes touches; pictures take none by themselves.
///
/// The area drawn front-most gets the touch and hides all others from it, whether or not a `PointerHandler`
/// listens: an area without one is a blocker. A disabled area lets touches through.
class TouchArea : public Component {
public:
    /// Whether a point of the object's own space lies in the shape.
    virtual bool Contains(Vec2 local) const;
    /// Around the shape, in the object's own space.
    Rect Bounds() const;
    /// A point inside the shape, at or near its middle, in the object's own space.
    Vec2 Middle() const;

    TouchShape shape = TouchShape::Rectangle;
    /// Of a box.
    Vec2 size{1};
    /// Of a circle.
    float radius = 0.5f;
    /// Of a box or a circle.
    Vec2 center{0};
    /// Of a polygon.
    std::vector<Vec2> points;
    /// Widens a rectangle, box or circle on every side.
    float padding = 0;

    FIELDS(TouchArea, shape, size, radius, center, points, padding);

protected:
    // A subclass that overrides these calls them too.
    void OnShow() override;
    void OnHide() override;
};

struct TouchHit {
    TouchArea* area = nullptr;
    Camera* camera = nullptr;
};

/// The area that a touch at this pixel would reach, if any.
TouchHit HitTest(Vec2 screen);

} // namespace plum
