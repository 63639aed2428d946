#pragma once

#include "engine/base/math.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace plum {

/// One character of a text, and the colour a tag gave it.
struct RichCharacter {
    char32_t code = 0;
    std::optional<Color> color;
};

/// Reads UTF-8 with `<color=#rrggbb[aa]>` or `<color=name>` ... `</color>` tags, which may nest.
/// Anything else between angle brackets is ordinary text.
std::vector<RichCharacter> ParseRichText(std::string_view text);

/// The text as it reads, without its tags.
std::string WithoutTags(std::string_view text);

/// Chinese and Japanese script and punctuation, which is written without spaces.
bool IsIdeographic(char32_t character);

} // namespace plum
