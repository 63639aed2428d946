#pragma once

#include "engine/data/fields.h"
#include "match3/stage/stage_enums.h"

namespace plum {

/// What a kind of tile allows. A cell combines the flags of its whole stack.
struct TileFlags {
    // What the piece in the cell may do: stand there, fall, match, be swapped, burst.

    bool ItemExist = true;
    bool ItemDrop = true;
    bool ItemMatch = true;
    bool ItemSwitch = true;
    bool ItemBrust = true;

    /// The tile takes hits.
    bool PanelBrust = true;
    /// The tile is destroyed when its defence is used up.
    bool PanelDestroy = true;
    /// Bursts in the four neighbouring cells hit it too.
    bool ArountBrust = true;
    /// The cell still counts for goals that cover cells.
    bool TogetherMission = true;

    FIELDS(TileFlags, ItemExist, ItemDrop, ItemMatch, ItemSwitch, ItemBrust, PanelBrust, PanelDestroy,
           ArountBrust, TogetherMission);
};

/// The flags of a kind, from `assets/data/match3/tile_flags.json`; null for an unknown kind. It needs no
/// level.
const TileFlags* GetPanelInfo(PanelType type);

} // namespace plum
