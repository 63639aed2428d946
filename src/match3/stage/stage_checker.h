#pragma once

#include "match3/stage/stage_record.h"

#include <string>
#include <vector>

namespace plum {

/// Why a record cannot be played, or cannot be won, as that level: one sentence for each reason. Empty for a
/// sound record.
std::vector<std::string> CheckStage(const Stage& stage, int level);

} // namespace plum
