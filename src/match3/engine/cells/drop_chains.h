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

// Dormant helpers for a field on which everything falls down. No level uses them.

/// The lowest cell above each edge, block or warp exit.
Cells DropStartSetting(const Cells& field);
/// Whether all nine cells of a column hold a piece.
bool CheckDropEnd(const Cells& field, int x);
/// Null after the end of a chain.
ConveyerBeltPanel* GetNextCoveyerBelt(const ConveyerBeltPanel* belt);
/// Lets the field slide in from the right.
void AnimateField(SceneObject* field);

} // namespace plum
