#include "engine/graphics/clipping.h"

#include "engine/graphics/painter.h"
#include "engine/graphics/shown_sprite.h"

namespace plum {

REGISTER_COMPONENT(ClipRect);
REGISTER_COMPONENT(Mask);

Sprite Mask::Shape() const {
    return sprite ? sprite : ShownSprite(Owner());
}

Rect Mask::Area() const {
    const Rect own = Owner()->LocalRect();
    return own.IsEmpty() ? Shape().WorldBounds() : own;
}

void Mask::DrawShape(Painter& painter) const {
    painter.DrawSliced(Shape(), Area());
}

bool Mask::Shows(Vec2 world) const {
    const Vec2 local = Owner()->WorldToLocal(world);
    const Sprite shape = Shape();
    const bool hasOutline = shape && shape.Border().IsEmpty();
    return (hasOutline ? shape.Covers(Area(), local) : Area().Contains(local)) != inverted;
}

bool IsClippedAway(const SceneObject* object, Vec2 world) {
    for (const SceneObject* holder = object; holder; holder = holder->Parent()) {
        const ClipRect* clip = EnabledOn<ClipRect>(holder);
        const Mask* mask = holder == object ? nullptr : EnabledOn<Mask>(holder);
        if ((clip && !clip->WorldArea().Contains(world)) || (mask && !mask->Shows(world))) {
            return true;
        }
    }
    return false;
}

} // namespace plum
