#pragma once

#include "engine/base/ref.h"
#include "engine/time/routine.h"
#include "map3/board/level/cell_grid.h"

namespace plum {

class BoardManager;
class Slot;

/// Scrolls the board of a digging level: a line leaves at one edge, and the next line of the dig field enters
/// at the other.
class BoardDigging {
public:
    explicit BoardDigging(BoardManager& owner) : board(owner) {}

    /// Scrolls line by line for as long as the level's digging check asks for it.
    Routine ProcessDigMoveNextLine();
    /// How far the farthest line with earth lies from the entering edge; 0 without earth.
    int SearchHighestDigBlock() const;
    /// The dig field is used up.
    static bool DigCheckLineDataIndexEnd();
    bool IsDigBlock(int x, int y) const;

    bool IsProcessDigBoard() const { return scroll.IsRunning(); }

private:
    Routine ProcessDigBoard();
    void ScrollCell(BoardPosition position);
    Routine ProcessDigDestroySlot(BoardPosition position);
    void BuildEnteringCell(BoardPosition position);

    BoardManager& board;
    RoutineHandle scroll;
};

} // namespace plum
