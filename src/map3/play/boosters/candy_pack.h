#pragma once

#include "map3/play/boosters/aimed_booster.h"

namespace plum {

/// Drops onto a cell and bursts. The blast spreads in rings over the whole board.
class BoosterCandyPack : public AimedBooster {
    Routine Strike(Ref<Slot> target) override;
};

} // namespace plum
