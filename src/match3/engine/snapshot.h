#pragma once

#include "match3/stage/stage_record.h"

namespace plum {

class MatchManager;

/// A record with the pieces and stacked tiles that the running level has now.
Stage Snapshot(const MatchManager& match);

} // namespace plum
