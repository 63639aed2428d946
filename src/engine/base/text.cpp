#include "engine/base/text.h"

#include <bit>
#include <charconv>
#include <locale>
#include <sstream>

namespace plum {
namespace {

constexpr char32_t kReplacementCharacter = 0xfffd;

template <class Whole>
std::optional<Whole> ParseWhole(std::string_view text) {
    text = Trim(text);
    if (text.starts_with('+')) {
        text.remove_prefix(1);
    }

    Whole value{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    return error == std::errc() && end == text.data() + text.size() ? std::optional(value) : std::nullopt;
}

/// Removes and returns the first character. The text must not be empty.
char32_t TakeCharacter(std::string_view& text) {
    const auto lead = static_cast<unsigned char>(text.front());
    text.remove_prefix(1);

    const int length = std::countl_one(lead);
    if (length == 0) {
        return lead;
    }
    if (length == 1 || length > 4) {
        return kReplacementCharacter;
    }

    char32_t character = lead & (0x7f >> length);
    for (int taken = 1; taken < length; ++taken) {
        if (text.empty() || (text.front() & 0xc0) != 0x80) {
            return kReplacementCharacter;
        }
        character = character << 6 | (text.front() & 0x3f);
        text.remove_prefix(1);
    }
    return character;
}

} // namespace

std::string_view Trim(std::string_view text) {
    constexpr std::string_view kBlanks = " \t\r\n";
    const size_t first = text.find_first_not_of(kBlanks);
    if (first == std::string_view::npos) {
        return text.substr(text.size());
    }
    return text.substr(first, text.find_last_not_of(kBlanks) - first + 1);
}

std::vector<std::string_view> Split(std::string_view text, char separator) {
    std::vector<std::string_view> pieces;
    for (size_t end = text.find(separator); end != std::string_view::npos; end = text.find(separator)) {
        pieces.push_back(text.substr(0, end));
        text.remove_prefix(end + 1);
    }
    pieces.push_back(text);
    return pieces;
}

std::string ReplaceAll(std::string_view text, std::string_view from, std::string_view to) {
    std::string result;
    for (size_t at = text.find(from); !from.empty() && at != std::string_view::npos; at = text.find(from)) {
        result.append(text.substr(0, at)).append(to);
        text.remove_prefix(at + from.size());
    }
    return result.append(text);
}

std::string ToLower(std::string_view text) {
    std::string lower(text);
    for (char& letter : lower) {
        if (letter >= 'A' && letter <= 'Z') {
            letter += 'a' - 'A';
        }
    }
    return lower;
}

std::optional<int> ParseInt(std::string_view text) {
    return ParseWhole<int>(text);
}

std::optional<int64_t> ParseInt64(std::string_view text) {
    return ParseWhole<int64_t>(text);
}

std::optional<double> ParseDouble(std::string_view text) {
    // The C++ library of many phones has no `from_chars` for these, and `strtod` depends on the locale.
    std::istringstream stream{std::string(Trim(text))};
    stream.imbue(std::locale::classic());
    double value = 0;
    stream >> value;
    return stream && stream.eof() ? std::optional(value) : std::nullopt;
}

std::u32string DecodeUtf8(std::string_view text) {
    std::u32string characters;
    while (!text.empty()) {
        characters += TakeCharacter(text);
    }
    return characters;
}

std::string EncodeUtf8(std::u32string_view text) {
    std::string bytes;
    for (const char32_t character : text) {
        if (character < 0x80) {
            bytes += static_cast<char>(character);
            continue;
        }

        const int length = character < 0x800 ? 2 : character < 0x10000 ? 3 : 4;
        bytes += static_cast<char>(0xff00 >> length | character >> 6 * (length - 1));
        for (int rest = length - 2; rest >= 0; --rest) {
            bytes += static_cast<char>(0x80 | (character >> 6 * rest & 0x3f));
        }
    }
    return bytes;
}

bool IsPlainLetter(char32_t letter) {
    return letter >= ' ' && letter != '<';
}

std::string OnlyPlainLetters(std::string_view text) {
    std::u32string letters = DecodeUtf8(text);
    std::erase_if(letters, [](char32_t letter) { return !IsPlainLetter(letter); });
    return EncodeUtf8(letters);
}

} // namespace plum
