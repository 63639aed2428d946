#pragma once

#include "match3/stage/notation/level_words.h"

namespace plum {

/// Reads the rest of a line that sets a rule of the level: moves, colours, goals or spawning. False when
/// `keyword` is none of those.
bool ReadLevelRule(std::string_view keyword, LevelWords& words, Stage& stage);

} // namespace plum
