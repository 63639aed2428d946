#pragma once

// What the readers of the level tables' text fields share.

#include <span>
#include <string_view>
#include <vector>

namespace plum {

/// One line in the log that names the level, what is wrong, and the piece of text that is left out for it.
void ReportLevelFault(int level, std::string_view problem, std::string_view item);

/// The pieces between separators. An empty field, or "NULL", has none.
std::vector<std::string_view> FieldItems(std::string_view field, char separator);

/// 0 for what is no number.
int LenientNumber(std::string_view text);
/// The digit at a place in the text; 0 when there is none.
int LenientDigit(std::string_view text, size_t place);

/// A bag holds one entry for each unit of weight, so a weight has an upper limit too.
bool IsSoundWeight(int weight);
/// Writes the items over the first of `weights`; further items are ignored. False, with nothing changed, when
/// a weight is out of range or when `needsOne` and all would be 0.
bool ReadWeights(std::span<const std::string_view> items, std::span<int> weights, bool needsOne);

} // namespace plum
