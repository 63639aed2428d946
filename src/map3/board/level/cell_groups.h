#pragma once

#include "engine/base/ref.h"
#include "map3/board/level/cell_grid.h"

#include <string>
#include <vector>

namespace plum {

class SceneObject;

/// A rectangle of grid points, given by its top-left one.
struct CellArea {
    int Right() const { return left + width - 1; }

    int Bottom() const { return top - height + 1; }

    bool Contains(int x, int y) const { return x >= left && x <= Right() && y >= Bottom() && y <= top; }

    /// Not empty, and nowhere over the edge.
    bool FitsOnGrid() const {
        return width > 0 && height > 0 && IsOnGrid(left, top) && IsOnGrid(Right(), Bottom());
    }

    /// Column by column from the left, each from the top down.
    std::vector<BoardPosition> Positions() const;

    int left = 0;
    int top = 0;
    int width = 0;
    int height = 0;
};

/// Cells that move together after a turn in which one of them was crushed.
struct CellGroup {
    virtual ~CellGroup() = default;

    /// Where its cells are now.
    virtual CellArea Area() const = 0;
    virtual void InitForGamePlay();

    virtual void MoveEndGamePlay() {}

    /// Returns the bars of its frame to their pool.
    void ClearEffects();

    void TurnStartGamePlay() { isTrigger = false; }

    bool IsTriggerOnGamePlay() const { return isTrigger; }

    void CheckTriggerCrushSlot(int slotX, int slotY) { isTrigger |= Area().Contains(slotX, slotY); }

    bool isTrigger = false;
    std::vector<Ref<SceneObject>> listEffects;
};

/// A rectangle of cells that slides back and forth. Start and target are places of its top-left cell.
struct MapDataMovingSlot : CellGroup {
    MapDataMovingSlot(int sx, int sy, int tx, int ty, int w, int h)
        : startX(sx), startY(sy), targetX(tx), targetY(ty), width(w), height(h) {}

    CellArea StartArea() const { return {startX, startY, width, height}; }

    CellArea TargetArea() const { return {targetX, targetY, width, height}; }

    CellArea Area() const override { return isMoveReverse ? TargetArea() : StartArea(); }

    void InitForGamePlay() override;

    void MoveEndGamePlay() override { isMoveReverse = !isMoveReverse; }

    std::string GetJsonFormat() const;

    int startX;
    int startY;
    int targetX;
    int targetY;
    int width;
    int height;
    /// It stands at its target, and goes back next time.
    bool isMoveReverse = false;
};

/// A square of cells that makes quarter turns.
struct MapDataRotationSlot : CellGroup {
    MapDataRotationSlot(bool onGrid, int x, int y, int side, bool clockwise)
        : centerX(x), centerY(y), size(side), isGrid(onGrid), isClockwork(clockwise) {}

    CellArea Area() const override;
    std::string GetJsonFormat() const;

    int centerX;
    int centerY;
    int size;
    /// It turns about the lower left corner of the centre cell, as a square of an even size must.
    bool isGrid;
    bool isClockwork;
};

} // namespace plum
