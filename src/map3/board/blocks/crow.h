#pragma once

#include "core/util/board_sides.h"
#include "map3/board/blocks/block_interface.h"

#include <functional>

namespace plum {

class Chip;
struct CrowTraits;

/// Once a turn a crow trades places with a chip beside it. One hit in its own cell chases it away.
class Crow : public BlockInterface {
public:
    Crow();

    void BlockCrush(int fromCrushId, int subId) override;
    /// Its move of the turn. Start it on the crow itself.
    virtual Routine DoMoveCrow();

protected:
    explicit Crow(const CrowTraits& crowTraits);

    /// One of the straight sides, at random, whose cell has no block and a chip that `accepts` takes; or
    /// `Null`.
    Side PickSide(const std::function<bool(const Chip&)>& accepts) const;
    /// Turns its picture to that side, if it is left or right.
    void Face(Side side);

    /// 1 while it faces left, as its pictures do, else -1.
    float Mirror() const { return dir == Side::Right ? -1.0f : 1.0f; }

    Routine Hop(Side side);

    const CrowTraits& traits;

private:
    void TradePlaces(Slot& target);
    Routine RemoveCrow();

    /// The last of left and right that it moved or attacked towards.
    Side dir = Side::Null;
};

/// A crow that removes a special chip beside it, when there is one, in place of its move.
class MagicalCrow : public Crow {
public:
    MagicalCrow();

    Routine DoMoveCrow() override;
    void PlayIdleAnimation(IdleAnimationType type,
                           const std::shared_ptr<AnimationProperty>& property) override;

private:
    Routine Attack(Side side);
};

} // namespace plum
