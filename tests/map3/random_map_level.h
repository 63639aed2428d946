#pragma once

#include "tools/bots/map/map_level_text.h"

namespace plum {

/// A level with any mix of chips, blocks, floors and mechanics. It is sound, but seldom fair.
MapLevelText RandomMapLevel(int seed);

} // namespace plum
