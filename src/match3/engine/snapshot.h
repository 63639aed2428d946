#pragma once

#include "match3/stage/stage_record.h"

namespace plum {

class MatchManager;

/// A copy of the running level's `Stage`, with the pieces and stacked tiles that are on the board now.
Stage Snapshot(const MatchManager& match);

} // namespace plum
