#pragma once

// The course of conveyor belts. Each function changes the belt records of cells that already have a belt
// tile.

#include "tools/editor/cell_record.h"

#include <span>

namespace plum {

/// What a belt tile is before it has been joined to others: straight, from left to right.
ConveyerBeltInfo LooseBelt();

/// Makes one belt of these cells, in this order. It enters from the left and leaves to the right.
void ConveyerBeltSetting(CellRecords& cells, std::span<const int> path);

/// Turns the open side of a belt's start or end: clockwise for the wheel's notches down, which are negative.
void TurnBeltEnd(CellRecords& cells, int index, int notches);

} // namespace plum
