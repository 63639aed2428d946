#pragma once

#include "map3/board/blocks/creature.h"

namespace plum {

/// Every few turns it shoots a chocolate jail over a plain chip.
class PastryBag : public Creature {
public:
    PastryBag();

    void Initialize() override;
    void BlockCrush(int fromCrushId, int subId) override;
    /// Its step of the turn, which ends when its shot has. Start it on the bag itself.
    Routine ShotChocolate();

    /// Turns that pass between two shots, and how many have.
    int makeTurnCount = 1;
    int currentTurnCount = 0;
    /// The level names it, but every shot makes one jail.
    int makeChocolateCount = 1;
    /// It was hit, and skips its next turn.
    bool isStunned = false;

private:
    Routine DoShotChocolate();
};

} // namespace plum
