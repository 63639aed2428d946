/*
 * Reads numbers, digits and weight lists from level texts with fallbacks for bad input, and logs
 * faults.
 */
#include "map3/board/level/level_text.h"

#include "engine/base/log.h"
#include "engine/base/text.h"

#include <algorithm>

namespace plum {

void ReportLevelFault(int level, std::string_view problem, std::string_view item) {
    LogError("Map level {}: {}: \"{}\"", level, problem, item);
}

std::vector<std::string_view> FieldItems(std::string_view field, char separator) {
    if (field.empty() || field == "NULL") {
        return {};
    }
    return Split(field, separator);
}

int LenientNumber(std::string_view text) {
    return ParseInt(text).value_or(0);
}

int LenientDigit(std::string_view text, size_t place) {
    return place < text.size() ? LenientNumber(text.substr(place, 1)) : 0;
}

bool IsSoundWeight(int weight) {
    constexpr int kMaxWeight = 100'000;
    return weight >= 0 && weight <= kMaxWeight;
}

bool ReadWeights(std::span<const std::string_view> items, std::span<int> weights, bool needsOne) {
    // Works on a copy, so a failed check leaves the caller's weights as they were.
    std::vector<int> read(weights.begin(), weights.end());
    // Items "5" and "x" over the weights 1, 2, 3 give 5, 0, 3: a bad number becomes 0, and places
    // without an item keep their value.
    std::ranges::transform(items.first(std::min(items.size(), read.size())), read.begin(), LenientNumber);

    // With `needsOne` set, `weights` must not be empty, since an empty range has no maximum.
    if (!std::ranges::all_of(read, IsSoundWeight) || (needsOne && std::ranges::max(read) == 0)) {
        return false;
    }
    std::ranges::copy(read, weights.begin());
    return true;
}

} // namespace plum
