#pragma once

// Finds the cells of a field that hold a certain kind of piece. Pieces in a cage are left out.

#include "match3/engine/cells/board.h"

namespace plum {

/// The cell holds a plain piece that is neither moving nor bursting.
bool IsPlainAndAtRest(const Board* cell);
/// The special pieces that bonus time sets off.
bool FiresInBonusTime(ItemType type);
/// One of the cells at random; null when there is none.
Board* PickAny(const Cells& cells);

Cells GetItemBoards(const Cells& field, ItemType type);
/// A random cell with a plain piece, or null.
Board* GetNormalItemBoard(const Cells& field);
/// Up to `count` random cells whose plain pieces are at rest.
Cells GetNormalItemBoards(const Cells& field, int count);
/// The colour of a random plain piece, or `None`.
ColorType GetNormalColorType(const Cells& field);
/// The first cell with a special piece that bonus time can set off, or null.
Board* GetSpecialItem(const Cells& field);

} // namespace plum
