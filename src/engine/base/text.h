#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace plum {

std::string_view Trim(std::string_view text);
/// The pieces between separators, empty ones included. They point into `text`.
std::vector<std::string_view> Split(std::string_view text, char separator);
std::string ReplaceAll(std::string_view text, std::string_view from, std::string_view to);
/// Converts only the letters A to Z.
std::string ToLower(std::string_view text);

/// The whole text must be a number; surrounding spaces are ignored. Independent of the locale.
std::optional<int> ParseInt(std::string_view text);
std::optional<int64_t> ParseInt64(std::string_view text);
std::optional<double> ParseDouble(std::string_view text);

/// A broken sequence reads as the replacement character.
std::u32string DecodeUtf8(std::string_view text);
std::string EncodeUtf8(std::u32string_view text);

/// Whether a label shows this letter as it is. The others are control characters, and the '<' of a tag.
bool IsPlainLetter(char32_t letter);
/// Drops all other letters. Use it for names that players have chosen.
std::string OnlyPlainLetters(std::string_view text);

} // namespace plum
