#pragma once

#include "core/util/board_sides.h"

#include <array>
#include <compare>

namespace plum {

/// Every board has this many columns and rows; a smaller one has holes around it.
inline constexpr int kGridSize = 9;

/// A grid point. Column 0 is on the left, and row 0 at the bottom.
struct BoardPosition {
    constexpr BoardPosition() = default;

    constexpr BoardPosition(int column, int row) : x(column), y(row) {}

    BoardPosition Step(Side side, int steps = 1) const {
        return {x + Utils::SideOffsetX(side) * steps, y + Utils::SideOffsetY(side) * steps};
    }

    /// The side on which a straight neighbour lies; `Null` for any other point.
    Side SideTowards(BoardPosition neighbour) const {
        for (const Side side : Utils::straightSides) {
            if (Step(side) == neighbour) {
                return side;
            }
        }
        return Side::Null;
    }

    auto operator<=>(const BoardPosition&) const = default;

    int x = 0;
    int y = 0;
};

constexpr bool IsOnGrid(int x, int y) {
    return x >= 0 && x < kGridSize && y >= 0 && y < kGridSize;
}

constexpr bool IsOnGrid(BoardPosition position) {
    return IsOnGrid(position.x, position.y);
}

/// All grid points in the order in which the rules visit them: column by column from the left, each from the
/// bottom up. `for (const auto [x, y] : kGridPositions)`
inline constexpr auto kGridPositions = [] {
    std::array<BoardPosition, kGridSize * kGridSize> positions;
    for (int index = 0; index < kGridSize * kGridSize; ++index) {
        positions[index] = {index / kGridSize, index % kGridSize};
    }
    return positions;
}();

[[noreturn]] void ThrowOffGrid(int x, int y);

/// One value for each grid point: `grid(x, y)` or `grid[position]`. Both throw outside the grid. A loop over
/// it runs in the order of `kGridPositions`.
template <class T>
class CellGrid {
public:
    CellGrid() = default;

    explicit CellGrid(const T& everywhere) { values.fill(everywhere); }

    T& operator()(int x, int y) { return values[IndexOf(x, y)]; }

    const T& operator()(int x, int y) const { return values[IndexOf(x, y)]; }

    T& operator[](BoardPosition position) { return (*this)(position.x, position.y); }

    const T& operator[](BoardPosition position) const { return (*this)(position.x, position.y); }

    /// Zero, false or none outside the grid.
    T Get(int x, int y) const { return IsOnGrid(x, y) ? (*this)(x, y) : T{}; }

    T Get(BoardPosition position) const { return Get(position.x, position.y); }

    auto begin() const { return values.begin(); }

    auto end() const { return values.end(); }

    bool operator==(const CellGrid&) const = default;

private:
    static int IndexOf(int x, int y) {
        if (!IsOnGrid(x, y)) {
            ThrowOffGrid(x, y);
        }
        return y + x * kGridSize;
    }

    std::array<T, kGridSize * kGridSize> values{};
};

} // namespace plum
