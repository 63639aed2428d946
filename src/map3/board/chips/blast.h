#pragma once

// The shapes in which bombs, combinations and dug-up charges hit the board, and the routine that plays them.

#include "engine/time/routine.h"
#include "map3/board/level/cell_grid.h"

#include <vector>

namespace plum {

class BlockInterface;
enum class ScoreType;

/// Where a blast starts, and what its crushes carry along.
struct BlastOrigin {
    BoardPosition cell;
    int colorId = -1;
    int subId = -1;
    /// Its crushes paint jelly.
    bool jelly = false;
};

struct BlastHit {
    /// From the origin.
    BoardPosition offset;
    Side side = Side::Null;
    /// Hits of one ray share their jelly: see `BlastShape::raysPickUpJelly`.
    int ray = 0;
};

struct BlastShape {
    /// Which steps are followed by a pause.
    enum class Pauses {
        Never,
        AfterEveryStep,
        /// Those that reach a point of the grid, be it a cell or a hole.
        AfterStepsOnGrid,
        /// Those that reach a cell. Such a blast does not hit holes at all.
        AfterStepsOnCells
    };

    /// The hits of one step land in the same frame, in this order.
    std::vector<std::vector<BlastHit>> steps;
    Pauses pauses = Pauses::Never;
    float pauseSeconds = 0;
    /// A ray paints jelly from the first jellied cell on it onwards.
    bool raysPickUpJelly = false;
};

namespace Blast {

/// 13 cells: the middle, two in each straight direction, and the four corners.
BlastShape Bomb();
/// A row or a column without its middle, from there outwards.
BlastShape Line(bool horizontal);
/// Both of those at once.
BlastShape Cross();
/// Three rows or columns.
BlastShape Band(bool horizontal);
/// Five by five cells.
BlastShape Square();
/// The whole board, in rings.
BlastShape Disc();
/// The cells of a bomb, and those of a column, for the charges in the earth.
BlastShape DugBomb();
BlastShape DugColumn();

/// Crushes the shape's cells. `afterHit` is called for each block that still stands after its cell's crush.
/// A shape without pauses is over within the call.
Routine Play(BlastOrigin origin, BlastShape shape, void (*afterHit)(BlockInterface&) = nullptr);

/// Ends a blast: hits its own cell once more, but not the chip there.
void CrushFloor(BoardPosition cell, ScoreType scoreType);

} // namespace Blast

} // namespace plum
