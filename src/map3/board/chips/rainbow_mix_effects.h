#pragma once

// What a rainbow bomb does with each partner. No chip drops while one of these works.

#include "map3/board/chips/bomb_mix_effect.h"

#include <vector>

namespace plum {

/// Throws a spark at every chip of one colour.
class RainbowChipMixEffect : public BombMixEffect {
public:
    void StartMixEffect() override;

private:
    Routine ClearColor();
    void ThrowAt(const BlastOrigin& origin, const Slot& target);
};

/// Turns the plain chips of one colour into special chips, then sets them off one by one.
class RainbowBombMixEffect : public BombMixEffect {
public:
    void StartMixEffect() override;

    /// The kind that it makes. Of line bombs each gets a direction at random.
    Powerup targetBomb = Powerup::SimpleBomb;

    FIELDS_EXTENDING(RainbowBombMixEffect, BombMixEffect, targetBomb);

private:
    Routine TransformAndFire();
    bool MakesLineBombs() const;
    bool IsOfMadeKind(const Chip& chip) const;
};

/// Clears the whole board, in rings from its cell outwards.
class RainbowRainbowMixEffect : public BombMixEffect {
public:
    void StartMixEffect() override;
    /// The same rings for the candy pack, which also make the jam bottles throw. The effect returns to the
    /// pool at its end, so start it on the effect itself and wait for the handle.
    Routine BoosterKingCandyEffect();

private:
    Routine MergeAndBurst();
    Routine Spread(BlastOrigin origin, bool byBooster);
};

} // namespace plum
