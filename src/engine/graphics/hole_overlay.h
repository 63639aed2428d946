#pragma once

#include "engine/graphics/graphic.h"
#include "engine/graphics/sprite.h"

#include <vector>

namespace plum {

class Camera;

NAMED_ENUM(HoleShape, Circle, Rectangle, Picture);

/// A see-through place of a `HoleOverlay`, in the overlay's own space.
struct Hole {
    HoleShape shape = HoleShape::Circle;
    Vec2 center{0};
    /// A circle's diameter is the larger of the two.
    Vec2 size{0};
    /// Of a rectangle's corners.
    float radius = 0;
    Sprite sprite;

    Rect Area() const;

    FIELDS(Hole, shape, center, size, radius, sprite);
};

/// Darkens everything that its camera sees, except for some holes. Fade it with `TweenAlpha`. It does not
/// block touches.
class HoleOverlay : public Graphic {
public:
    HoleOverlay() { color = kBlack.WithAlpha(0.6f); }

    void Draw(Painter& painter) override;

    /// Adds a hole over a rectangle of the world that `camera` sees, and returns it for further settings.
    Hole& AddHole(HoleShape shape, const Camera* camera, const Rect& worldArea);
    /// Adds a hole over a widget's rectangle or an object's sprite, whichever camera draws it.
    Hole& AddHole(HoleShape shape, const SceneObject* over);
    /// Whether a point of the overlay's world can be seen through a hole.
    bool IsOpenAt(Vec2 world) const;

    std::vector<Hole> holes;
    /// The width of the holes' soft edge, as a share of the view's height.
    float softness = 0.006f;

    FIELDS_EXTENDING(HoleOverlay, Graphic, holes, softness);

private:
    Rect AreaOfHoles(float edge) const;
};

} // namespace plum
