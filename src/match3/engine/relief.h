#pragma once

#include "match3/stage/stage_record.h"

#include <vector>

namespace plum {

/// How much easier a level gets after it has been failed several times.
struct Relief {
    int extraMoves = 0;
    int removedColors = 0;
    /// When above 0, one more colour takes part in only this many draws out of ten.
    int rareChance = 0;
};

Relief ReliefAfter(int fails);

/// Takes colours that are no goal out of play while at least five are left, and moves the rare one to the
/// end. Gives that one's chance, or 0 when there is none.
int ThinOutColors(std::vector<ColorType>& colors, const Relief& relief, const Stage& stage);

} // namespace plum
