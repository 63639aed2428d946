#pragma once

// Works out, once the tiles are placed, along which chains of cells the pieces of a level fall.

#include "match3/engine/cells/board.h"

namespace plum {

/// The cells where each frame's drop pass starts: those the record marks or, when it marks none, the end of
/// every chain and every cell with several feeders.
Cells GetBoardDropStartSetting(const Cells& field);
/// The ends of the chains that take their pieces from `cell`.
Cells FindListDropBoards(Board* cell);
/// The cells where pieces enter.
Cells GetGravitySetting(const Cells& field);
/// Tells the start of every belt where its end is.
void ConveyerBeltAddSetting();

// An older way of looking at the field, for one on which everything falls down. No level uses it.

/// The lowest cell above each edge, block or warp exit.
Cells DropStartSetting(const Cells& field);
/// Whether all nine cells of a column hold a piece.
bool CheckDropEnd(const Cells& field, int x);
/// Null after the end of a chain.
ConveyerBeltPanel* GetNextCoveyerBelt(const ConveyerBeltPanel* belt);
/// Lets the field slide in from the right.
void AnimateField(SceneObject* field);

} // namespace plum
