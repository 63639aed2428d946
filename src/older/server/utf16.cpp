/*
 * Converts between UTF-8 text and low-byte-first UTF-16 bytes. Both directions go through whole
 * characters, and the same surrogate constants split a character into a pair and join it again.
 */
#include "older/server/utf16.h"

#include "engine/base/text.h"

namespace plum {

namespace {

// A character beyond 16 bits is written as two surrogates, which carry ten bits each.
constexpr char32_t kFirstPairedCharacter = 0x10000;
constexpr char32_t kHighSurrogate = 0xd800;
constexpr char32_t kLowSurrogate = 0xdc00;
constexpr int kSurrogateBits = 10;
constexpr char32_t kSurrogateMask = (1 << kSurrogateBits) - 1;
constexpr char32_t kReplacementCharacter = 0xfffd;

// Clearing the low ten bits leaves the base of the range: 0xd83d becomes 0xd800, so it is a high
// surrogate.
bool IsSurrogate(char32_t unit, char32_t kind) {
    return (unit & ~kSurrogateMask) == kind;
}

} // namespace

std::string ToUtf16Bytes(std::string_view text) {
    std::string bytes;
    const auto append = [&](char32_t unit) {
        bytes += static_cast<char>(unit & 0xff);
        bytes += static_cast<char>(unit >> 8);
    };

    for (const char32_t character : DecodeUtf8(text)) {
        if (character < kFirstPairedCharacter) {
            append(character);
        } else {
            // For U+1F600 the difference is 0xf600, whose upper bits 0x3d give 0xd83d. The lower
            // ten, 0x200, give 0xde00; they need no subtraction, since 0x10000 has none of them
            // set.
            append(kHighSurrogate + ((character - kFirstPairedCharacter) >> kSurrogateBits));
            append(kLowSurrogate + (character & kSurrogateMask));
        }
    }
    return bytes;
}

std::string FromUtf16Bytes(std::string_view bytes) {
    const size_t count = bytes.size() / 2;
    const auto unitAt = [&](size_t index) -> char32_t {
        // Without the unsigned casts, a byte from 0x80 up could be sign-extended and spoil the
        // other half.
        return static_cast<uint8_t>(bytes[2 * index]) | static_cast<uint8_t>(bytes[2 * index + 1]) << 8;
    };

    std::u32string text;
    for (size_t index = 0; index < count; ++index) {
        const char32_t unit = unitAt(index);
        const bool isHigh = IsSurrogate(unit, kHighSurrogate);
        // The bound is tested before the next unit is read. A high surrogate without a partner
        // consumes only itself, so the following unit is still decoded.
        if (isHigh && index + 1 < count && IsSurrogate(unitAt(index + 1), kLowSurrogate)) {
            const char32_t low = unitAt(++index) & kSurrogateMask;
            text += kFirstPairedCharacter + ((unit & kSurrogateMask) << kSurrogateBits) + low;
        } else {
            text += isHigh || IsSurrogate(unit, kLowSurrogate) ? kReplacementCharacter : unit;
        }
    }
    if (bytes.size() % 2 != 0) {
        text += kReplacementCharacter;
    }
    return EncodeUtf8(text);
}

size_t Utf16Length(std::string_view text) {
    return ToUtf16Bytes(text).size() / 2;
}

} // namespace plum
