#pragma once

#include "engine/graphics/graphic.h"
#include "engine/graphics/sprite.h"

#include <optional>

namespace plum {

/// A picture in the world, with its pivot on its object and at the size it was drawn for.
class SpriteRenderer : public Graphic {
public:
    void Draw(Painter& painter) override;

    /// In the object's own space.
    Rect LocalBounds() const;

    Rect WorldBounds() const { return Owner()->LocalToWorld().BoundsOf(LocalBounds()); }

    /// Whether a point of the world lies inside the picture's outline.
    bool Covers(Vec2 world) const;

    Sprite sprite;
    /// Forces a size, in the object's units.
    std::optional<Vec2> size;
    bool flipX = false;
    bool flipY = false;

    /// While `wipe` runs from 0 to 1, `sprite` replaces `wipeFrom` (which may be empty) from the bottom up.
    Sprite wipeFrom;
    float wipe = 1;

    FIELDS_EXTENDING(SpriteRenderer, Graphic, sprite, size, flipX, flipY);

private:
    Rect BoundsOf(Sprite picture) const;

    Vec2 Mirror() const { return {flipX ? -1 : 1, flipY ? -1 : 1}; }
};

} // namespace plum
