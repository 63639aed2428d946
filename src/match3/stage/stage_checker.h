#pragma once

#include "match3/stage/stage_record.h"

#include <string>
#include <vector>

namespace plum {

/// The reasons why `stage` cannot be played or won as that level, one sentence each. Empty for a good level.
std::vector<std::string> CheckStage(const Stage& stage, int level);

} // namespace plum
