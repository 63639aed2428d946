#pragma once

// Finds the drop chains of a level once its tiles are placed. A drop chain is a line of cells along which
// pieces fall.

#include "match3/engine/cells/board.h"

namespace plum {

/// The cells where each frame's drop pass starts. These are the cells that the level marks. If it marks none,
/// they are the ends of all chains and the cells with several feeders.
Cells GetBoardDropStartSetting(const Cells& field);
/// The ends of the chains that take their pieces from `cell`.
Cells FindListDropBoards(Board* cell);
/// The cells where pieces enter.
Cells GetGravitySetting(const Cells& field);
/// Tells the start of every belt where its end is.
void ConveyerBeltAddSetting();

} // namespace plum
