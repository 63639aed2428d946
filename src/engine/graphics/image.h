#pragma once

#include "engine/graphics/graphic.h"
#include "engine/graphics/sprite.h"

namespace plum {

/// The side from which a partly filled image grows; the round ones start at twelve o'clock.
NAMED_ENUM(FillFrom, Left, Right, Bottom, Top, Clockwise, CounterClockwise);

/// A picture that fills its object's rectangle, nine-sliced if its sprite has a border. Without a sprite it
/// is a plain colour. Where the data gives the object no width or no height, the sprite does.
class Image : public Graphic {
public:
    void Draw(Painter& painter) override;

    /// Unlike assigning `sprite`, this also resizes an object that took its size from the picture.
    void SetSprite(Sprite picture);

    void SetSprite(std::string_view name) { SetSprite(Sprite(name)); }

    /// Gives the object the sprite's design size.
    void SetNativeSize();

    Sprite sprite;
    /// The whole picture, undistorted, as large as fits.
    bool keepAspect = false;
    /// With `keepAspect`: fits what is drawn in the picture, and lets its empty margins stick out.
    bool trim = false;
    /// Undistorted and filling the rectangle; what sticks out is cut off, around the object's pivot.
    bool cover = false;
    /// Repeated at its design size from the bottom left.
    bool tiled = false;
    /// Enlarges the border of a nine-sliced picture, or the tiles of a tiled one.
    float borderScale = 1;
    /// The share that is shown, from 0 to 1.
    float fill = 1;
    FillFrom fillFrom = FillFrom::Left;
    bool flipX = false;
    bool flipY = false;

    FIELDS_EXTENDING(Image, Graphic, sprite, keepAspect, trim, cover, tiled, borderScale, fill, fillFrom,
                     flipX, flipY);

private:
    void OnLoaded() override;
    void TakeMissingSizeFromSprite();
    void DrawWhole(Painter& painter, const Rect& area) const;
    void DrawRoundFill(Painter& painter, const Rect& area) const;

    /// The size that it has set on its object; 0 on an axis where it has set none.
    Vec2 sizeFromSprite{0};
};

Tween TweenFill(Image* image, float to, float seconds);

} // namespace plum
