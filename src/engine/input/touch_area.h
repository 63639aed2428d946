#pragma once

#include "engine/scene/binding.h"

#include <vector>

namespace plum {

class Camera;

/// `Rectangle` is the object's rectangle; `Sprite` is the outline of the object's `SpriteRenderer`.
NAMED_ENUM(TouchShape, Rectangle, Box, Circle, Polygon, Sprite);

/// A part of the screen that receives touches; pictures alone receive none.
///
/// Only the front-most area gets a touch, whether or not it has a `PointerHandler`: an area without one
/// blocks touches. A disabled area lets them through.
class TouchArea : public Component {
public:
    /// Whether a point of the object's own space lies in the shape.
    virtual bool Contains(Vec2 local) const;
    /// The shape's bounding box, in the object's own space.
    Rect Bounds() const;
    /// A point inside the shape, at or near its middle, in the object's own space.
    Vec2 Middle() const;

    TouchShape shape = TouchShape::Rectangle;
    /// For `Box`.
    Vec2 size{1};
    /// For `Circle`.
    float radius = 0.5f;
    /// For `Box` and `Circle`.
    Vec2 center{0};
    /// For `Polygon`.
    std::vector<Vec2> points;
    /// Widens a rectangle, box or circle on every side.
    float padding = 0;

    FIELDS(TouchArea, shape, size, radius, center, points, padding);

protected:
    // An override must call the base version.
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
