#pragma once

#include "engine/data/fields.h"

#include <span>
#include <string>
#include <string_view>

namespace plum {

struct SpriteEntry;

/// The edges of a picture that keep their size when it is stretched, in design pixels.
struct SpriteBorder {
    float left = 0;
    float bottom = 0;
    float right = 0;
    float top = 0;

    bool IsEmpty() const { return left + bottom + right + top <= 0; }
};

/// A handle to a baked picture, as cheap as a pointer and valid while the game runs. In data it is its name,
/// "<atlas>/<picture>". Its size and outline are known without a graphics card.
class Sprite {
public:
    Sprite() = default;
    /// An unknown name is logged once and gives a sprite that draws nothing; an empty name gives an empty
    /// sprite.
    explicit Sprite(std::string_view name);

    static bool Exists(std::string_view name);

    /// Whether there is a picture.
    explicit operator bool() const;
    bool operator==(const Sprite&) const = default;

    const std::string& Name() const;
    /// In design pixels.
    Vec2 Size() const;
    Vec2 WorldSize() const;
    /// From (0, 0) at the bottom left to (1, 1).
    Vec2 Pivot() const;
    /// The picture at its world size, with its pivot at the origin.
    Rect WorldBounds() const;
    SpriteBorder Border() const;
    /// A polygon round what is opaque, from (0, 0) at the bottom left to (1, 1).
    std::span<const Vec2> Outline() const;
    /// Whether a point lies inside the outline when the picture fills `area`.
    bool Covers(const Rect& area, Vec2 point) const;

private:
    friend class Atlases;
    friend struct Codec<Sprite>;

    SpriteEntry* entry = nullptr;
};

PLUM_DECLARE_CODEC(Sprite);

} // namespace plum
