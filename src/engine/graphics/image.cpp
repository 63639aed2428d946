/*
 * Sizes an object from its sprite and paints the sprite into the object's rectangle. Loading and
 * `SetSprite` both go through `TakeMissingSizeFromSprite`, which remembers in `sizeFromSprite`
 * what it wrote. `Draw` settles the area first, then the mirroring, then the cuts for a partial
 * fill. `DrawWhole` finally picks tiles, a cropped picture or slices, and a round fill runs it up
 * to twice.
 */
#include "engine/graphics/image.h"

#include "engine/graphics/painter.h"

#include <array>

namespace plum {
namespace {

/// What stays of `area` when it is filled in a straight line.
HalfPlane FilledSide(const Rect& area, FillFrom from, float fill) {
    const Vec2 growth = from == FillFrom::Left     ? Vec2(1, 0)
                        : from == FillFrom::Right  ? Vec2(-1, 0)
                        : from == FillFrom::Bottom ? Vec2(0, 1)
                                                   : Vec2(0, -1);
    // The kept side faces back towards where the filling started. For an area from x = 0 to 200
    // filled from the left by 0.25, the edge lies at 100 + 200 * -0.25 = 50 and what is left of it
    // stays.
    return {area.Center() + growth * area.Size() * (fill - 0.5f), -growth};
}

void DrawTiles(Painter& painter, Sprite sprite, const Rect& area, Vec2 tile) {
    // Both measures of `tile` must be above zero, or these loops would not end.
    for (float y = area.min.y; y < area.max.y; y += tile.y) {
        for (float x = area.min.x; x < area.max.x; x += tile.x) {
            // Tiles at the right and top are cut short, not squeezed: with an area 250 wide and
            // tiles of 100, the third cell is 50 wide and shows the part from 0 to 0.5.
            const Rect cell = Rect{{x, y}, Vec2(x, y) + tile}.Intersection(area);
            painter.DrawSprite(sprite, cell, {Vec2(0), cell.Size() / tile});
        }
    }
}

/// The bounds of the outline, from 0 to 1 across the picture.
Rect DrawnPart(const Sprite& sprite) {
    // Starts inside out so that the first point sets both corners. Without points it stays that
    // way and the whole picture is used.
    Rect bounds{{1, 1}, {0, 0}};
    for (const Vec2 point : sprite.Outline()) {
        bounds = {glm::min(bounds.min, point), glm::max(bounds.max, point)};
    }
    return bounds.IsEmpty() ? kWholePicture : bounds;
}

/// Where the picture lies when `part` of it is as large as fits, in the middle of `area`.
Rect Fitted(const Sprite& sprite, const Rect& part, const Rect& area) {
    const Vec2 room = area.Size() / (sprite.Size() * part.Size());
    const Vec2 size = sprite.Size() * std::min(room.x, room.y);
    // Shifts the picture so that the part's centre, not its own, meets the area's. If the left
    // half of a 100 by 100 picture is drawn into 0 to 200, the picture becomes 200 wide and spans
    // 50 to 250, with the drawn half at 50 to 150.
    return Rect::Around(area.Center() + (0.5f - part.Center()) * size, size);
}

} // namespace

REGISTER_COMPONENT(Image);

void Image::SetSprite(Sprite picture) {
    sprite = picture;
    TakeMissingSizeFromSprite();
}

void Image::SetNativeSize() {
    Owner()->size += sprite.Size() - Owner()->RectSize();
}

void Image::OnLoaded() {
    TakeMissingSizeFromSprite();
}

void Image::TakeMissingSizeFromSprite() {
    SceneObject& object = *Owner();
    if (!sprite) {
        return;
    }

    // Does not override a size that other code has set since.
    const auto isOpen = [&](int axis) {
        const bool isStretched = object.anchorMin[axis] != object.anchorMax[axis];
        // `sizeFromSprite` starts at 0, so a size of 0 in the data counts as open. Later an axis
        // stays open while it still has the value written below.
        return !isStretched && object.size[axis] == sizeFromSprite[axis];
    };
    const bool widthIsOpen = isOpen(0);
    const bool heightIsOpen = isOpen(1);

    Vec2 natural = sprite.Size();
    if (widthIsOpen != heightIsOpen && sprite.Border().IsEmpty()) {
        const int given = widthIsOpen ? 1 : 0;
        // Keeps the proportions when one side is given: a 200 by 100 sprite in an object 50 wide
        // gets a height of 25. Bordered sprites skip this, as their middle may stretch.
        natural *= object.RectSize()[given] / natural[given];
    }
    if (widthIsOpen) {
        object.size.x = sizeFromSprite.x = natural.x;
    }
    if (heightIsOpen) {
        object.size.y = sizeFromSprite.y = natural.y;
    }
}

void Image::Draw(Painter& painter) {
    Rect area = Owner()->LocalRect();
    if (area.Size() == Vec2(0)) {
        area = {-Owner()->pivot * sprite.Size(), (1.0f - Owner()->pivot) * sprite.Size()};
    }
    if (area.IsEmpty() || fill <= 0) {
        return;
    }

    if (keepAspect && sprite) {
        area = Fitted(sprite, trim ? DrawnPart(sprite) : kWholePicture, area);
    }
    if (flipX || flipY) {
        const Vec2 mirror(flipX ? -1 : 1, flipY ? -1 : 1);
        // Mirrors around the area's centre, so the area stays in place: from 0 to 200, x = 10
        // lands on 190. Cuts are applied before this space, so a fill from the left grows from the
        // right when `flipX` is set.
        painter.SetSpace(painter.Space() * Affine::From(area.Center() * (1.0f - mirror), 0, mirror));
    }

    if (fill >= 1) {
        DrawWhole(painter, area);
    } else if (fillFrom == FillFrom::Clockwise || fillFrom == FillFrom::CounterClockwise) {
        DrawRoundFill(painter, area);
    } else {
        const std::array cuts{FilledSide(area, fillFrom, fill)};
        painter.SetCuts(cuts);
        DrawWhole(painter, area);
    }
}

void Image::DrawWhole(Painter& painter, const Rect& area) const {
    if (tiled && sprite && borderScale > 0) {
        DrawTiles(painter, sprite, area, sprite.Size() * borderScale);
    } else if (cover && sprite) {
        const Vec2 room = area.Size() / sprite.Size();
        // The part of the picture that fits at the larger scale. A square sprite in a 200 by 100
        // area has room (2, 1) and shows (1, 0.5); a pivot of 0.5 then picks heights 0.25 to 0.75.
        const Vec2 shown = room / std::max(room.x, room.y);
        const Vec2 corner = (1.0f - shown) * Owner()->pivot;
        painter.DrawSprite(sprite, area, {corner, corner + shown});
    } else {
        painter.DrawSliced(sprite, area, borderScale);
    }
}

// Two half-planes can cut out half a turn at most, so each half is drawn by itself.
void Image::DrawRoundFill(Painter& painter, const Rect& area) const {
    const float turn = fillFrom == FillFrom::Clockwise ? -360.0f : 360.0f;
    // The direction in which the fill moves on at a given share of the turn. Clockwise at share 0
    // it points right, at 0.25 down.
    const auto onwardsAt = [&](float share) { return Rotated({0, 1}, turn * (share + 0.25f)); };
    for (const float start : {0.0f, 0.5f}) {
        if (fill > start) {
            // The first cut keeps what comes after the start, the second what comes before the
            // end. At a clockwise fill of 0.75 the first pass draws the right half and the second
            // the quarter from six to nine o'clock.
            const std::array cuts{HalfPlane{area.Center(), onwardsAt(start)},
                                  HalfPlane{area.Center(), -onwardsAt(std::min(fill, start + 0.5f))}};
            painter.SetCuts(cuts);
            DrawWhole(painter, area);
        }
    }
}

Tween TweenFill(Image* image, float to, float seconds) {
    return image ? TweenField(image, image->fill, to, seconds) : Tween();
}

} // namespace plum
