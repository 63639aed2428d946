#pragma once

// The words and tokens of level texts, in one table each for reading and for printing.

#include "match3/stage/stage_record.h"

#include <optional>
#include <span>
#include <string>
#include <string_view>

namespace plum {

/// The layers of a cell, from the bottom up.
enum class TileLevel {
    Ground,
    Stele,
    Floor,
    Block,
    Cage,
    Marker
};

/// What a tile's `defence` stands for.
enum class TileNumber {
    Nothing,
    Strength,
    Color,
    Shape
};

struct TileWord {
    PanelType type = PanelType::Default_Full;
    /// The keyword of its line in a level text.
    std::string_view name;
    TileLevel level = TileLevel::Block;
    /// Its token in the grid: two characters, or one followed by its number. Empty when the grid does not
    /// show it.
    std::string_view token;
    TileNumber number = TileNumber::Nothing;
    /// Its `defence` when the text gives none.
    int usual = -1;
    int strongest = 0;
};

/// Null for an unknown kind.
const TileWord* WordOf(PanelType type);
const TileWord* FindTileWord(std::string_view name);

/// The tile that a token stands for; for a cake or a jewel tree, its first quarter.
std::optional<PanelData> ParseTileToken(std::string_view token);
std::string TileToken(const PanelData& tile);

std::optional<PieceSpec> ParsePieceToken(std::string_view token);
std::string PieceToken(PieceSpec piece);

/// One of "rygbpo", or "*" for a random one.
std::optional<ColorType> ParseColorLetter(char letter);
char ColorLetter(ColorType color);

std::optional<MissionKind> ParseGoalName(std::string_view name);
std::string GoalName(MissionKind kind);

} // namespace plum
