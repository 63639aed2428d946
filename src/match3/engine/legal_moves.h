#pragma once

// Which swaps the board would accept. Hints, shuffles and bots ask here.

#include "match3/engine/cells/board.h"

namespace plum {

/// Whether a piece of `color`, coming into `cell` from the side `exception`, would complete a line.
bool IsPossibleMatch(const Board* cell, ColorType color, SQR_DIR exception);
/// The other cells of the lines that such a piece would complete.
Cells GetPossibleMatch(const Board* cell, ColorType color, SQR_DIR exception);
/// Whether swapping the two pieces fires a combination.
bool IsPossibleCombin(const Board* first, const Board* second);
/// The neighbours with which the cell's piece makes a line. If there are none, those it combines with.
Cells GetCanSwitching(const Board* cell);

} // namespace plum
