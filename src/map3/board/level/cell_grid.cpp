/*
 * Raises the exception for coordinates outside the grid, naming both in its message.
 */
#include "map3/board/level/cell_grid.h"

#include <fmt/format.h>

#include <stdexcept>

namespace plum {

void ThrowOffGrid(int x, int y) {
    throw std::out_of_range(fmt::format("({}, {}) lies outside the board", x, y));
}

} // namespace plum
