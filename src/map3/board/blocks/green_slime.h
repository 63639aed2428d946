#pragma once

#include "map3/board/blocks/creature.h"

#include <vector>

namespace plum {

/// Once a turn it grows a child over a chip beside itself or beside the children that touch it.
class GreenSlimeParent : public Creature {
public:
    GreenSlimeParent();

    void BlockCrush(int fromCrushId, int subId) override;
    /// Starts its step of the turn. Play and drops are off until the child stands.
    void Breeding();

    /// False skips its next breeding.
    bool CanBreeding = true;

private:
    void OnKilled() override;
    Routine StunnedByCrush();
    Routine DoBreeding();
    /// Each cell is listed once for every slime that it touches.
    std::vector<Slot*> FindAvailableSlot() const;
    void ShowSpreading(const Slot& target);
};

/// Slime over a chip. One hit removes it, and costs its parent a breeding.
class GreenSlimeChild : public ChipCover {
public:
    GreenSlimeChild() : ChipCover({.hammer = true, .nearCrush = true}) {}

    void BlockCrush(int fromCrushId, int subId) override;
    /// Hides its picture for that long, while an effect shows it stretching.
    void HideFor(float seconds);

    Ref<GreenSlimeParent> parentSlime;
};

} // namespace plum
