#pragma once

#include "engine/graphics/graphic.h"
#include "engine/graphics/sprite.h"

#include <vector>

namespace plum {

/// A ribbon along the way its object has come. Widths are in the object's units. Hiding it clears it.
class Trail : public Graphic {
public:
    void Draw(Painter& painter) override;

    /// Forgets the way so far: call it after putting the object somewhere else.
    void Clear() { points.clear(); }

    /// Stretched along the ribbon with its right edge at the object. Without one the ribbon has soft edges.
    Sprite sprite;
    /// How long a point of the way stays.
    float seconds = 0.3f;
    float startWidth = 0.2f;
    float endWidth = 0;
    /// Multiplies `color` at the tail.
    Color endColor = kWhite.WithAlpha(0);
    bool emitting = true;

    FIELDS_EXTENDING(Trail, Graphic, sprite, seconds, startWidth, endWidth, endColor, emitting);

private:
    struct Point {
        Vec2 position{0};
        double time = 0;
    };

    void OnLateUpdate() override;

    void OnHide() override { Clear(); }

    /// In the world, oldest first.
    std::vector<Point> points;
};

} // namespace plum
