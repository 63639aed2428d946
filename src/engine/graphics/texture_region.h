#pragma once

#include "engine/base/math.h"
#include "engine/graphics/device/bitmap.h"

namespace plum {

class Texture;

/// A part of a texture. Without a texture it stands for plain white.
struct TextureRegion {
    static TextureRegion Of(const Texture& texture);
    static TextureRegion Of(const Texture& texture, PixelRect part);

    /// The texture coordinates of a point that runs from (0, 0) at the bottom left to (1, 1).
    Vec2 At(Vec2 point) const { return bottomLeft + (topRight - bottomLeft) * point; }

    const Texture* texture = nullptr;
    Vec2 bottomLeft{0, 1};
    Vec2 topRight{1, 0};
};

} // namespace plum
