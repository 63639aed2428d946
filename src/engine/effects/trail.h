#pragma once

#include "engine/graphics/graphic.h"
#include "engine/graphics/sprite.h"

#include <vector>

namespace plum {

/// A ribbon that follows its object's path. Widths are in the object's units. Hiding it clears it.
class Trail : public Graphic {
public:
    void Draw(Painter& painter) override;

    /// Erases the trail. Call it after teleporting the object.
    void Clear() { points.clear(); }

    /// Stretched along the ribbon with its right edge at the object. Without one the ribbon has soft edges.
    Sprite sprite;
    /// How long each point of the trail stays.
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
