#pragma once

// The few ways in which abilities strike a cell.

#include "match3/engine/cells/board.h"

namespace plum {

/// A hit by a shot, a blast or a wave. With a delay, the cell is not busy until the hit comes.
inline void AreaHit(Board* cell, ItemType type = ItemType::None, float delay = 0) {
    cell->Brust({.rangebrust = true, .delay = delay, .type = type});
}

/// Aimed at this one cell. With a delay its piece is marked as bursting at once, and bursts later.
inline void PlainHit(Board* cell, float delay = 0) {
    cell->Brust({.delay = delay});
}

/// A plain hit whose score is multiplied by the combo count.
inline void ComboHit(Board* cell) {
    cell->Brust({.comboscore = true});
}

} // namespace plum
