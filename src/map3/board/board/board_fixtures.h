#pragma once

// What joins several cells of a board, or lies on their floor.

#include "core/util/board_sides.h"

namespace plum {

class BoardManager;
class Ribbon;

/// Lays yarn along every straight line between two buttons.
void SetYarnBlocks(BoardManager& board);

/// No other piece of the ribbon's chain is knotted.
bool CheckCanRemoveRibbonBlock(const Ribbon* start);
/// Turns the links of the chain so that `prevRibbon` leads away from the start on one side and `nextRibbon`
/// on the other, as far as the first knot.
void ReplaceRibbonLink(Ribbon* start);

/// The sides by which a rail enters a cell and leaves it.
struct RailCourse {
    Side from = Side::Null;
    Side to = Side::Null;
};

/// For a rail picture from 1 to 16; no sides for another number.
RailCourse RailCourseOf(int railImage);
/// Links the cells of every closed rail, and gives each jump its portals. Other rails are logged.
void SetRailSlot(BoardManager& board);

/// On a board where not all chips fall down, shows the fall direction between each cell and the next.
void DrawFallArrows(const BoardManager& board);

void GenerateJelly(BoardManager& board);
/// Sends the level's first jelly flying; swaps wait until it has landed.
void GenerateJellyFirst(BoardManager& board);
/// Marks the cells that no jelly can reach, while the board's test switch is on.
void GenerateEmptyTile(BoardManager& board);
void GenerateMilkTileFirst(BoardManager& board);
/// Nothing for a row outside the board.
void GenerateMilkTileRow(BoardManager& board, int row);

/// Lays the trapped figures, and spreads their size over their cells in the board's data.
void GenerateRescueGingerMan(BoardManager& board);

} // namespace plum
