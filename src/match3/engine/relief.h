#pragma once

#include "match3/stage/stage_record.h"

#include <vector>

namespace plum {

/// How much easier a level gets after it has ended several times because no shuffle found a move.
struct Relief {
    int extraMoves = 0;
    int removedColors = 0;
    /// When above 0, one colour becomes rare: it can be drawn in only this many draws out of ten.
    int rareChance = 0;
};

Relief ReliefAfter(int fails);

/// Removes colours that are not goals, as long as at least five colours are left, and moves the rare colour
/// to the end. Returns the rare colour's chance, or 0 when there is none.
int ThinOutColors(std::vector<ColorType>& colors, const Relief& relief, const Stage& stage);

} // namespace plum
