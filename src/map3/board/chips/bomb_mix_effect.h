#pragma once

#include "map3/board/chips/chip.h"

namespace plum {

struct BlastOrigin;

/// Two kinds of chip, in either order.
struct BombPair {
    ChipType a = ChipType::None;
    ChipType b = ChipType::None;

    constexpr bool operator==(const BombPair& other) const {
        return (a == other.a && b == other.b) || (a == other.b && b == other.a);
    }
};

/// Plays what two special chips do together. It sits in a cell like a chip, so that the cell is not refilled
/// while it works, but it shows nothing itself, never falls and is part of no match. It keeps the board busy
/// until it returns to the pool.
class BombMixEffect : public Chip {
public:
    static bool ContainsPair(ChipType a, ChipType b);
    /// Starts the combination of two chips that have been removed. `slot` gets the effect, and `slotFrom` is
    /// the other cell of the swap. Nothing happens for a pair that does not combine.
    static void Mix(ChipType a, ChipType b, SlotForChip* slot, SlotForChip* slotFrom, int targetId, int subId,
                    Side swapDirection);

    /// Takes an effect from the pool and makes it the chip of a cell.
    static BombMixEffect* SpawnIn(SpawnStringBlockType type, Slot& cell);

    /// The effect must be in a cell. It goes on with its work even when that cell is crushed.
    virtual void StartMixEffect() {}

    /// It is still at work.
    bool destroingLock = true;
    /// The colour that a rainbow clears; -1 for the most frequent one.
    int targetId = -1;
    /// The second colour of the pair, which its crushes carry along.
    int subId = -1;

protected:
    BombMixEffect() : Chip(ChipType::None) {}

    void OnShow() override;

    /// What follows `StartMixEffect` when the effect comes from a swap.
    virtual void AfterSwap(Slot& cell, Slot& from, Side swapDirection);

    /// Counts as matching and as a new board event. Returns its cell, colours and jelly.
    BlastOrigin Begin();
    /// Lets the two cells of the last swap fill again, and returns to the pool.
    void Finish();
};

} // namespace plum
