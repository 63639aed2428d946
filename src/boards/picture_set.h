#pragma once

#include "core/enums.h"
#include "engine/graphics/sprite.h"

#include <span>
#include <vector>

namespace plum {

/// Pictures in a fixed order. In data it is a name or a list of names, in which `{color}` stands for the six
/// colours and `{1..4}` for a run of numbers: "board/wing_{color}_{1..4}" are four frames for each colour.
struct PictureSet {
    /// An empty sprite for an index outside the set.
    Sprite At(int index) const;
    /// An index past the end gives the last picture.
    Sprite Nearest(int index) const;
    /// The pictures of one colour: a sixth of the set. Empty for `None` and `Rnd`.
    std::span<const Sprite> Of(ColorType color) const;

    std::vector<Sprite> all;
};

template <>
struct Codec<PictureSet> {
    static void Read(PictureSet& value, const Json& json, ReadContext& context);
};

/// The index of a colour in a set of six.
constexpr int IndexOf(ColorType color) {
    return static_cast<int>(color) - 1;
}

} // namespace plum
