#pragma once

// The running map level as text, read from its cells and counters.

#include <string>

namespace plum {

class BoardManager;
class Slot;

/// What a cell holds now, as an item of the board text: "N3", "N1H:O1", "O2.2", "E:B1", "N2:J", and "0" for
/// no cell. It shows chip, block, rock candy, jelly and a road's milk, but no generator, wall or rail. Things
/// that the board text cannot express are written "SLIME" (a child), "BLANK" (in the earth), "RBN" (a
/// ribbon), "N2R" (an orange chameleon) or "N2#3" (the open orange chocolate with the number 3).
std::string FormatMapCell(const Slot* cell);

/// Rows of items in aligned columns, top row first. Empty rows at the top and columns at the right are left
/// out.
std::string FormatMapBoard(const BoardManager& board);

/// The remaining goals: "N1:12 O2:3".
std::string FormatMapGoals();

} // namespace plum
