#pragma once

// For a field on which everything falls down. No level uses them: a level's own chains are found in
// match3/engine/cells/drop_chains.h.

#include "match3/engine/cells/board.h"

namespace plum {

/// The lowest cell above each edge, block or warp exit.
Cells DropStartSetting(const Cells& field);
/// Whether all nine cells of a column hold a piece.
bool CheckDropEnd(const Cells& field, int x);
/// Null after the end of a chain.
ConveyerBeltPanel* GetNextCoveyerBelt(const ConveyerBeltPanel* belt);
/// Lets the field slide in from the right.
void AnimateField(SceneObject* field);

} // namespace plum
