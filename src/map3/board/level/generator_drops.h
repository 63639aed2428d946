#pragma once

#include "map3/board/level/map_enums.h"

#include <array>
#include <string>
#include <string_view>

namespace plum {

/// A chip that a generator makes.
struct MapDataDropBlock {
    /// From a chip token such as "N3H".
    static MapDataDropBlock FromToken(std::string_view token);

    bool operator==(const MapDataDropBlock&) const = default;

    ChipType chipType = ChipType::SimpleChip;
    /// A colour digit, or 0 for any colour.
    int chipColor = 0;
};

struct MapDataDropProbBlock : MapDataDropBlock {
    int prob = 0;
};

/// The first chips of a generator, in their order. All later ones are random.
struct MapDataGeneratorDrop {
    static constexpr int MaxDropList = 7;

    MapDataGeneratorDrop(int genX, int genY) : generatorParseX(genX), generatorParseY(genY) {}

    bool IsAllRandomValue() const;
    /// Its item of the field `drop`; empty when all is random.
    std::string GetJsonFormat() const;

    std::array<MapDataDropBlock, MaxDropList> dropBlocks;
    int generatorParseX;
    int generatorParseY;
};

/// The weights by which a special generator draws each of its chips.
struct MapDataGeneratorSpecialDrop {
    static constexpr int MaxDropProbList = 27;
    /// The chip of each place in `dropBlocks`.
    static constexpr std::array<std::string_view, MaxDropProbList> blockListNames{
        "N1",  "N2",  "N3",  "N4",  "N5",  "N6",  "N1H", "N2H", "N3H", "N4H", "N5H", "N6H", "N1V", "N2V",
        "N3V", "N4V", "N5V", "N6V", "N1B", "N2B", "N3B", "N4B", "N5B", "N6B", "N0W", "N0L", "N0R"};

    /// -1 for a name that is not in `blockListNames`.
    static int GetGeneratorSpecialBlockIndex(std::string_view name);

    MapDataGeneratorSpecialDrop(int genX, int genY) : generatorParseX(genX), generatorParseY(genY) {}

    int SumOfWeights() const;
    /// Its item of the field `drop`; empty without weights.
    std::string GetJsonFormat() const;

    std::array<MapDataDropProbBlock, MaxDropProbList> dropBlocks;
    int generatorParseX;
    int generatorParseY;
    /// Set when the board is built.
    int totalProb = 0;
};

} // namespace plum
