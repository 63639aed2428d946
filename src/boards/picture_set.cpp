#include "boards/picture_set.h"

#include "engine/base/lists.h"
#include "engine/base/text.h"

namespace plum {

namespace {

/// The words that one pair of braces expands to.
std::vector<std::string> Alternatives(std::string_view braced) {
    std::vector<std::string> words;
    if (braced == "color") {
        for (int color = 1; color <= kColorCount; ++color) {
            words.push_back(ToLower(EnumName(static_cast<ColorType>(color))));
        }
        return words;
    }

    const std::vector<std::string_view> ends = Split(braced, '.');
    const int last = ParseInt(ends.back()).value_or(0);
    for (int number = ParseInt(ends.front()).value_or(1); number <= last; ++number) {
        words.push_back(std::to_string(number));
    }
    return words;
}

void Expand(const std::string& pattern, std::vector<Sprite>& pictures) {
    const size_t open = pattern.find('{');
    const size_t close = pattern.find('}', open);
    if (close == std::string::npos) {
        pictures.emplace_back(pattern);
        return;
    }

    for (const std::string& word : Alternatives(pattern.substr(open + 1, close - open - 1))) {
        Expand(pattern.substr(0, open) + word + pattern.substr(close + 1), pictures);
    }
}

} // namespace

Sprite PictureSet::At(int index) const {
    return HasIndex(all, index) ? all[index] : Sprite();
}

Sprite PictureSet::Nearest(int index) const {
    return At(std::min(std::max(index, 0), static_cast<int>(all.size()) - 1));
}

std::span<const Sprite> PictureSet::Of(ColorType color) const {
    if (!IsRealColor(color)) {
        return {};
    }
    const size_t length = all.size() / kColorCount;
    return std::span(all).subspan(IndexOf(color) * length, length);
}

void Codec<PictureSet>::Read(PictureSet& value, const Json& json, ReadContext& context) {
    std::vector<std::string> patterns;
    if (json.IsList()) {
        Codec<std::vector<std::string>>::Read(patterns, json, context);
    } else {
        Codec<std::string>::Read(patterns.emplace_back(), json, context);
    }

    value.all.clear();
    for (const std::string& pattern : patterns) {
        Expand(pattern, value.all);
    }
}

} // namespace plum
