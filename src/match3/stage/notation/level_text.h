#pragma once

// Levels and boards as text that people write and read. docs/levels.md describes it.

#include "match3/stage/stage_record.h"

#include <stdexcept>
#include <string>
#include <string_view>

namespace plum {

/// Says which line cannot be understood, and why.
struct LevelTextError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// The `Stage` that a level text describes. Its `limit_Move` is the number as written, without the move
/// reduction.
Stage ParseLevel(std::string_view text);

/// The token of one cell: its block if it has one, else its piece.
std::string FormatCell(const Stage& stage, int index);
/// The pieces and blocks as rows of tokens. Holes at the right and at the bottom are left out.
std::string FormatGrid(const Stage& stage);
/// One line for each kind and strength of tile that the grid does not show. Belts and markers are left out.
std::string FormatTiles(const Stage& stage);
/// "red 12, wafer 4".
std::string FormatGoals(const std::vector<MissionInfo>& goals);

} // namespace plum
