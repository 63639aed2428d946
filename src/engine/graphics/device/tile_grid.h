#pragma once

#include "engine/base/math.h"

#include <cstdint>

namespace plum {

/// Divides a target into tiles of whole pixels, so that one row of tiles fits the bits of one word.
class TileGrid {
public:
    static constexpr int kColumns = 64;
    static constexpr int kRows = 128;

    /// A block of tiles. `right` and `bottom` are the first that lie outside it.
    struct Block {
        int left = 0;
        int top = 0;
        int right = 0;
        int bottom = 0;

        bool IsEmpty() const { return right <= left || bottom <= top; }

        int Count() const { return (right - left) * (bottom - top); }

        /// One bit for each of its columns. It must not be empty.
        std::uint64_t Columns() const { return ~std::uint64_t{0} >> (kColumns - (right - left)) << left; }
    };

    explicit TileGrid(Vec2 targetPixels)
        : target(targetPixels), tile(glm::ceil(targetPixels / Vec2(kColumns, kRows))) {}

    /// The tiles of which `pixels` covers any part.
    Block Touching(const Rect& pixels) const {
        const Rect inside = pixels.Intersection({Vec2(0), target});
        return inside.IsEmpty() ? Block() : BlockOf(inside.min / tile, glm::ceil(inside.max / tile));
    }

    /// The tiles that `pixels` covers wholly, as far as they lie on the target.
    Block Inside(const Rect& pixels) const {
        // A pixel is drawn when its middle is covered, so an edge may miss a little of it.
        constexpr float kSlack = 0.25f;

        const Rect inside = Rect{pixels.min - kSlack, pixels.max + kSlack}.Intersection({Vec2(0), target});
        const Vec2 end = inside.max / tile;
        return inside.IsEmpty() ? Block()
                                : BlockOf(glm::ceil(inside.min / tile),
                                          glm::mix(end, glm::ceil(end), glm::equal(inside.max, target)));
    }

    Rect PixelsOf(const Block& block) const {
        return {Vec2(block.left, block.top) * tile, Vec2(block.right, block.bottom) * tile};
    }

private:
    static Block BlockOf(glm::ivec2 first, glm::ivec2 end) { return {first.x, first.y, end.x, end.y}; }

    Vec2 target;
    Vec2 tile;
};

} // namespace plum
