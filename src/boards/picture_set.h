#pragma once

#include "core/enums.h"
#include "engine/graphics/sprite.h"

#include <span>
#include <vector>

namespace plum {

/// Pictures in a fixed order. In data it is a name or a list of names, in which `{color}` stands for the six
/// colours and `{1..4}` for a run of numbers: "board/wing_{color}_{1..4}" are four frames for each colour.
struct PictureSet {
    /// None for an index outside the set.
    Sprite At(int index) const;
    /// The last picture stands in for all beyond it.
    Sprite Nearest(int index) const;
    /// The sixth of the set that belongs to a colour; nothing for `None` and `Rnd`.
    std::span<const Sprite> Of(ColorType color) const;

    std::vector<Sprite> all;
};

template <>
struct Codec<PictureSet> {
    static void Read(PictureSet& value, const Json& json, ReadContext& context);
};

/// Where a colour stands in a set of six.
constexpr int IndexOf(ColorType color) {
    return static_cast<int>(color) - 1;
}

} // namespace plum
