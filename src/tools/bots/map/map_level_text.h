#pragma once

#include "core/tables/table_records.h"
#include "map3/board/level/map_data.h"

#include <string>

namespace plum {

/// A map level written in code, for tests and benchmarks. The texts are those of the level tables.
struct MapLevelText {
    /// Cell items separated by spaces, top row first. The grid is aligned to the bottom left, so the first
    /// item of the last row is cell 0,0.
    std::string rows;
    /// The default goal can never be met.
    std::string goals = "N0P:1";
    int moves = MapData::kDefaultMoves;
    GoalTarget mode = GoalTarget::Score;
    std::string modeOptions;
    /// Five colours, without orange.
    std::string colors = "20,0,20,20,20,20";
    std::string drops;
    std::string moving;
    std::string rotating;
    std::string road;
    /// "4,4,5,4".
    std::string taughtSwap;
    /// The level's number. The default has no lesson.
    int gid = 100;

    MapData Record() const { return MapData(LevelRecord(), {BoardRecord()}); }

    /// Its rows of the two level tables.
    PacketGameLevelData LevelRecord() const;
    PacketGameMapData BoardRecord() const;
};

/// Nine rows of random chips under a row of generators.
std::string PlainMapRows();

} // namespace plum
