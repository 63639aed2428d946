#pragma once

#include "match3/stage/stage_enums.h"

#include <optional>
#include <vector>

namespace plum {

/// The six layers of a cell, from the bottom. Each holds one tile at most; `Default` is the ground.
NAMED_ENUM(PanelSort, Default = 0, Bottom = 1, Floor = 2, Under = 3, Upper = 4, Top = 5);

inline constexpr size_t kPanelSortCount = 6;

/// How a kind of tile is painted. Its layer follows from its level in the level notation. Whether it takes
/// the piece or the floor away is in its `TileFlags`.
struct TileRule {
    PanelSort layer = PanelSort::Under;
    /// The other layers that placing it empties.
    std::vector<PanelSort> clears;
    /// The ground that removing it leaves; a tile without one leaves its layer empty.
    std::optional<PanelType> leaves;
};

/// Null for a number that is no kind.
const TileRule* FindTileRule(PanelType type);

} // namespace plum
