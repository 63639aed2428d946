#pragma once

#include "engine/base/math.h"

#include <optional>
#include <string_view>
#include <vector>

namespace plum {

class Typeface;
struct Font;

/// The room a text has, and how it uses it.
struct TextBox {
    /// An extent of 0 sets no limit in that direction.
    Vec2 room{0, 0};
    float size = 40;
    /// The text shrinks as far as this to fit.
    float smallestSize = 40;
    /// From baseline to baseline, in em.
    float lineSpacing = 1.2f;
    /// Where the text stands in its room: (0, 0) is bottom left, (1, 1) top right.
    Vec2 alignment{0.5f, 0.5f};
    bool wrap = true;

    bool operator==(const TextBox&) const = default;
};

struct PlacedCharacter {
    char32_t code = 0;
    Typeface* typeface = nullptr;
    /// The pen on the baseline, from the room's bottom left corner.
    Vec2 pen{0, 0};
    std::optional<Color> color;
};

/// A text broken into lines and fitted into a box. It needs no graphics card.
struct TextLayout {
    /// Every character of the text, spaces and line breaks too.
    std::vector<PlacedCharacter> characters;
    /// The size after shrinking.
    float size = 0;
    Vec2 extent{0, 0};
    int lineCount = 0;
    /// False when the text leaves its room even at the smallest size.
    bool fits = true;
    /// True when a line ends inside a phrase, because the text would not fit otherwise.
    bool cutsPhrases = false;
};

TextLayout LayOutText(std::string_view text, const Font& font, const TextBox& box);

} // namespace plum
