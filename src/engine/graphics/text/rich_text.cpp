#include "engine/graphics/text/rich_text.h"

#include "engine/base/text.h"

namespace plum {
namespace {

constexpr std::u32string_view kOpeningTag = U"<color=";
constexpr std::u32string_view kClosingTag = U"</color>";

std::optional<Color> TakeOpeningTag(std::u32string_view& text) {
    if (!text.starts_with(kOpeningTag)) {
        return std::nullopt;
    }
    const std::size_t end = text.find(U'>');
    if (end == std::string_view::npos) {
        return std::nullopt;
    }

    const std::optional<Color> color =
        Color::Parse(EncodeUtf8(text.substr(kOpeningTag.size(), end - kOpeningTag.size())));
    if (color) {
        text.remove_prefix(end + 1);
    }
    return color;
}

} // namespace

std::vector<RichCharacter> ParseRichText(std::string_view utf8) {
    const std::u32string decoded = DecodeUtf8(utf8);
    std::u32string_view text = decoded;
    std::vector<RichCharacter> characters;
    characters.reserve(text.size());
    std::vector<Color> colors;
    while (!text.empty()) {
        if (const std::optional<Color> color = TakeOpeningTag(text)) {
            colors.push_back(*color);
        } else if (!colors.empty() && text.starts_with(kClosingTag)) {
            colors.pop_back();
            text.remove_prefix(kClosingTag.size());
        } else {
            characters.push_back(
                {text.front(), colors.empty() ? std::nullopt : std::optional(colors.back())});
            text.remove_prefix(1);
        }
    }
    return characters;
}

std::string WithoutTags(std::string_view text) {
    std::u32string codes;
    for (const RichCharacter& character : ParseRichText(text)) {
        codes += character.code;
    }
    return EncodeUtf8(codes);
}

bool IsIdeographic(char32_t character) {
    return (character >= 0x2e80 && character <= 0x9fff) || (character >= 0xf900 && character <= 0xfaff) ||
           (character >= 0xff00 && character <= 0xffef);
}

} // namespace plum
