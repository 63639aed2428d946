#pragma once

// The older servers count and encode texts in UTF-16; the game's own texts are UTF-8.

#include <string>
#include <string_view>

namespace plum {

/// Two bytes for each code unit, the low byte first.
std::string ToUtf16Bytes(std::string_view text);
/// A lone surrogate, or an odd byte at the end, reads as the replacement character.
std::string FromUtf16Bytes(std::string_view bytes);
/// In code units.
size_t Utf16Length(std::string_view text);

} // namespace plum
