#pragma once

#include "map3/board/level/cell_grid.h"

#include <array>
#include <vector>

namespace plum {

/// The lines of three or more chips of one colour that run through one cell.
struct Solution {
    /// The cells of the horizontal line, then those of the vertical one. Where they cross, the cell comes
    /// twice.
    std::vector<BoardPosition> Cells() const {
        std::vector<BoardPosition> cells;
        for (int column = x - negH; h && column <= x + posH; ++column) {
            cells.emplace_back(column, y);
        }
        for (int row = y - negV; v && row <= y + posV; ++row) {
            cells.emplace_back(x, row);
        }
        return cells;
    }

    /// The cell, and the colour id of its chip.
    int x = 0;
    int y = 0;
    int color = 0;
    /// The horizontal line counts, and the vertical one.
    bool h = false;
    bool v = false;
    /// The chips of that colour to the right, to the left, above and below, also where they make no line.
    int posH = 0;
    int negH = 0;
    int posV = 0;
    int negV = 0;
    /// The chips of the lines, the cell's own counted once.
    int count = 0;
    int potential = 0;

    /// Crossings, lines of four, and lines of five or more.
    int itemBlock33Count = 0;
    int itemBlock41Count = 0;
    int itemBlock51Count = 0;
    /// Room for squares of 2 by 2, which are no match in this engine.
    int boxCombinationCount = 0;
    std::array<bool, 4> boxCombinationPos{};

    /// For a computer opponent: cells of the lines with rock candy, without it, and of those the ones over a
    /// trapped figure.
    int aiBackStoneCount = 0;
    int aiBackStoneNullCount = 0;
    int aiBackStoneIncludeRescueGingerManCount = 0;
};

} // namespace plum
