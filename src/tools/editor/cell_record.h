#pragma once

#include "match3/stage/stage_record.h"
#include "tools/editor/tile_rules.h"

#include <array>
#include <optional>
#include <vector>

namespace plum {

/// A piece with its colour. No piece is `None` and `None`.
struct ItemData {
    ItemType items = ItemType::None;
    ColorType colors = ColorType::None;
    int value = 0;
};

/// All that one cell holds while it is edited.
struct CellRecord {
    std::optional<PanelData>& Layer(PanelSort sort) { return layers[static_cast<size_t>(sort)]; }

    const std::optional<PanelData>& Layer(PanelSort sort) const { return layers[static_cast<size_t>(sort)]; }

    bool Has(PanelType type) const;
    /// From the bottom up.
    std::vector<PanelData> Tiles() const;

    std::array<std::optional<PanelData>, kPanelSortCount> layers;
    /// Level text puts a floor under a plain creator. Both are grounds here, so the floor is only remembered.
    bool hasFloorUnderCreator = false;
    /// Counts only while the cell has a belt.
    ConveyerBeltInfo m_ConveyerBeltInfo;
    ItemData piece;
    /// The drop directions whose arrows are shown. Without any, pieces come from above.
    std::vector<DROP_DIR> arrows;
    bool hasFocus = false;
};

using CellRecords = std::array<CellRecord, kCellCount>;

/// Takes tiles and piece as they are stored, without the rules of painting.
CellRecord ReadCell(const Stage& stage, int index);
/// The stage must have an entry in `DropDirs` for every cell.
void WriteCell(const CellRecord& cell, Stage& stage, int index);

} // namespace plum
