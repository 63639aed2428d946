#pragma once

#include "engine/scene/component.h"

namespace plum {

class BoardManager;

/// A wall above cell (x, y), or on its right. It cuts the straight link across it and two of the four
/// diagonal ones: those that end in the lower cell, or in the cell on the right.
class Wall : public Component {
public:
    /// Cuts the links. It destroys itself when one of its two cells is missing.
    void Initialize(const BoardManager& board);

    /// Horizontal.
    bool h = false;
    int x = 0;
    int y = 0;
};

/// Makes the walls of the board's data, and records its drop walls in the cells.
void GenerateWalls(BoardManager& board);
/// Shows the two closed sides of every tunnel.
void DrawTunnels(const BoardManager& board);
/// Cuts the links at all tunnels and walls; needed whenever the cells have been linked again.
void RefreshWalls(const BoardManager& board);

} // namespace plum
