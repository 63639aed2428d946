#pragma once

// Rolling candies. They leave their cell as they start, and hold back the refill of the cells they cross.

#include "map3/board/chips/bomb_mix_effect.h"
#include "map3/board/level/cell_grid.h"

#include <vector>

namespace plum {

enum class SpawnStringEffectType;

/// What the small and the large candy share.
class RollingCandy : public BombMixEffect {
protected:
    /// Seconds from one cell to the next.
    static constexpr float RollingMoveDelay = 0.2f;

    void OnHide() override;

    /// Keeps the cell from being refilled until the roll ends.
    void Trample(Slot& cell);
    /// Spawns the rolling picture at a place of the board, facing that way.
    void ShowRollingCandy(SpawnStringBlockType type, Vec2 place, Side side);
    /// Moves the picture on by one cell.
    Routine RollTo(BoardPosition to);
    /// Shows the effect in place of the picture. This is a new board event.
    void BreakRollingCandy(SpawnStringEffectType effect);
    /// Frees the trampled cells and returns to the pool.
    void EndRolling();

    Ref<SceneObject> objRollingCandy;
    /// Its crushes paint jelly.
    bool IsPaintedJelly = false;

private:
    std::vector<Ref<Slot>> listTrampledSlotGravity;
};

/// A candy that rolls in a straight line to the edge of the board, or into a pocket. When it meets another
/// candy, the two roll on as a large one.
class SmallCandyMixEffect : public RollingCandy {
public:
    void Rolling(Side sideDirection);
    /// Rolls once it has been made.
    void CreateMix(Side sideDirection);

protected:
    /// Shows the making, and gives its seconds.
    virtual float ShowMaking() { return 0; }

    /// Returns the rolling picture its decoration.
    virtual void AfterRollingObjectCreate() {}

    /// What happens in the cell where the roll has ended.
    virtual Routine AfterEffect(Ref<Slot> lastCell);

private:
    void AfterSwap(Slot& cell, Slot& from, Side swapDirection) override;
    Routine MakeAndRoll(Side side);
    Routine Roll(Ref<Slot> cell, Side side);
    void Crush(Slot& cell);
};

/// Ends its roll with a cross.
class SmallCandyHVBombMixEffect : public SmallCandyMixEffect {
    float ShowMaking() override;
    void AfterRollingObjectCreate() override;
    Routine AfterEffect(Ref<Slot> lastCell) override;
};

/// Ends its roll with a bomb's blast.
class SmallCandySimpleBombMixEffect : public SmallCandyMixEffect {
    float ShowMaking() override;
    void AfterRollingObjectCreate() override;
    Routine AfterEffect(Ref<Slot> lastCell) override;
};

/// Ends its roll by clearing the most frequent colour.
class SmallCandyRainbowBombMixEffect : public SmallCandyMixEffect {
    void AfterRollingObjectCreate() override;
    Routine AfterEffect(Ref<Slot> lastCell) override;
};

/// A candy of three by three cells, which stops one cell short of the edge.
class LargeCandyMixEffect : public RollingCandy {
public:
    /// The two cells are those of the candies that it is made of. It lets them fill again.
    void Rolling(Side sideDirection, Slot* holdingSlotA, Slot* holdingSlotB);

private:
    void AfterSwap(Slot& cell, Slot& from, Side swapDirection) override;
    Routine Roll(BoardPosition middle, Side side, Ref<Slot> holdingSlotA, Ref<Slot> holdingSlotB);
    void CrushAndTrample(const std::vector<Slot*>& cells);
};

} // namespace plum
