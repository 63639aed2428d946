#pragma once

#include "map3/play/boosters/booster.h"

namespace plum {

/// Rearranges the plain chips at a press. Without stock it costs gems. The booster panel does not offer it;
/// whoever adds it chooses by `boosterType` in which entry of the player's record it counts.
class BoosterShuffle : public Booster {
public:
    static constexpr int kGemPrice = 10;

    void UseBooster(bool isTutorial) override;
    void UpdateTextBoosterCount() override;

private:
    Routine Shuffle();

    RoutineHandle shuffling;
};

} // namespace plum
