#pragma once

// The geometry of the map engine's board, whose rows count upwards.

#include "engine/base/enum_names.h"

#include <array>

namespace plum {

NAMED_ENUM(Side, Null, Top, Bottom, Right, Left, TopRight, TopLeft, BottomRight, BottomLeft);

/// Width by height of a piece that covers several cells.
NAMED_ENUM(RescueGingerManSize, Null, Size1x2, Size2x1, Size2x4, Size4x2, Size3x6, Size6x3, Size4x8, Size8x4);

namespace Utils {

/// Neighbours are visited in these orders.
inline constexpr std::array straightSides{Side::Top, Side::Bottom, Side::Right, Side::Left};
inline constexpr std::array slantedSides{Side::TopLeft, Side::TopRight, Side::BottomRight, Side::BottomLeft};
inline constexpr std::array allSides{Side::Top,     Side::Bottom,   Side::Right,       Side::Left,
                                     Side::TopLeft, Side::TopRight, Side::BottomRight, Side::BottomLeft};

int SideOffsetX(Side side);
int SideOffsetY(Side side);
Side MirrorSide(Side side);
/// The horizontal or vertical part of a side; `Null` when it has none.
Side SideHorizontal(Side side);
Side SideVertical(Side side);
bool IsDiagonalSide(Side side);

RescueGingerManSize GetRescueGingerManSize(int width, int height);
int GetRescueGingerManSizeWidth(RescueGingerManSize size);
int GetRescueGingerManSizeHeight(RescueGingerManSize size);

} // namespace Utils

} // namespace plum
