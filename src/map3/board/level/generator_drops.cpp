/*
 * Converts the drop settings of generators to and from their text forms. Ordered drops keep their
 * position in the list, while weighted drops are identified by a name whose index is also their
 * place in `dropBlocks`.
 */
#include "map3/board/level/generator_drops.h"

#include "map3/board/level/board_tokens.h"

#include <fmt/format.h>

#include <algorithm>
#include <vector>

namespace plum {

MapDataDropBlock MapDataDropBlock::FromToken(std::string_view token) {
    return {GetChipTypeFromString(token), GetChipColorFromString(token)};
}

bool MapDataGeneratorDrop::IsAllRandomValue() const {
    // An untouched entry, a plain chip with colour 0, stands for random.
    return std::ranges::count(dropBlocks, MapDataDropBlock()) == MaxDropList;
}

std::string MapDataGeneratorDrop::GetJsonFormat() const {
    if (IsAllRandomValue()) {
        return "";
    }

    std::vector<std::string> entries;
    for (const MapDataDropBlock& entry : dropBlocks) {
        const bool isRandom = entry == MapDataDropBlock();
        // Random entries are written too, so that later ones keep their place: a generator at (4,
        // 0) with only its second chip set to "N3H" gives "40=0:N3H:0:0:0:0:0".
        entries.push_back(isRandom ? "0" : GetChipJsonFormat(entry.chipType, entry.chipColor));
    }
    return fmt::format("{}{}={}", generatorParseX, generatorParseY, fmt::join(entries, ":"));
}

int MapDataGeneratorSpecialDrop::GetGeneratorSpecialBlockIndex(std::string_view name) {
    const auto found = std::ranges::find(blockListNames, name);
    return found == blockListNames.end() ? -1 : static_cast<int>(found - blockListNames.begin());
}

int MapDataGeneratorSpecialDrop::SumOfWeights() const {
    int sum = 0;
    for (const MapDataDropProbBlock& entry : dropBlocks) {
        sum += entry.prob;
    }
    return sum;
}

std::string MapDataGeneratorSpecialDrop::GetJsonFormat() const {
    std::vector<std::string> entries;
    for (const MapDataDropProbBlock& entry : dropBlocks) {
        // Entries without weight are left out, as each written one names its chip; a weight of 20
        // for "N1" becomes "N1-20".
        if (entry.prob > 0) {
            entries.push_back(
                fmt::format("{}-{}", GetChipJsonFormat(entry.chipType, entry.chipColor), entry.prob));
        }
    }

    if (entries.empty()) {
        return "";
    }
    return fmt::format("GS|{}{}={}", generatorParseX, generatorParseY, fmt::join(entries, ":"));
}

} // namespace plum
