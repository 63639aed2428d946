#pragma once

#include "tools/bots/map/map_level_text.h"

namespace plum {

/// A level with any mix of chips, blocks, floors and mechanics. It is valid, but often cannot be won.
MapLevelText RandomMapLevel(int seed);

} // namespace plum
