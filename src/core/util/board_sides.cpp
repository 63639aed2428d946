/*
 * Answers questions about sides and piece sizes from two tables of x and y pairs. `CellsOf` goes
 * from an enum member to its pair, with the member's value as the index, and `MemberWith` goes
 * back from a pair to the member. Both rely on the tables keeping the order of the enums.
 */
#include "core/util/board_sides.h"

#include <algorithm>
#include <span>

namespace plum::Utils {

namespace {

struct Cells {
    int x = 0;
    int y = 0;

    bool operator==(const Cells&) const = default;
};

/// In the order of `Side`, and of `RescueGingerManSize`.
constexpr Cells kSideSteps[] = {{0, 0}, {0, 1}, {0, -1}, {1, 0}, {-1, 0}, {1, 1}, {-1, 1}, {1, -1}, {-1, -1}};
constexpr Cells kRescueSizes[] = {{0, 0}, {1, 2}, {2, 1}, {2, 4}, {4, 2}, {3, 6}, {6, 3}, {4, 8}, {8, 4}};

template <class Enum>
Cells CellsOf(std::span<const Cells> table, Enum member) {
    const auto index = static_cast<size_t>(member);
    // A value outside the table is treated like `Null`, with the pair {0, 0}.
    return index < table.size() ? table[index] : Cells{};
}

template <class Enum>
Enum MemberWith(std::span<const Cells> table, Cells cells) {
    const auto entry = std::ranges::find(table, cells);
    return entry == table.end() ? Enum::Null : static_cast<Enum>(entry - table.begin());
}

} // namespace

int SideOffsetX(Side side) {
    return CellsOf(kSideSteps, side).x;
}

int SideOffsetY(Side side) {
    return CellsOf(kSideSteps, side).y;
}

Side MirrorSide(Side side) {
    // `TopRight` is {1, 1}; negated it is {-1, -1}, which is entry 8, `BottomLeft`. `Null` mirrors
    // to itself.
    return MemberWith<Side>(kSideSteps, {-SideOffsetX(side), -SideOffsetY(side)});
}

Side SideHorizontal(Side side) {
    return MemberWith<Side>(kSideSteps, {SideOffsetX(side), 0});
}

Side SideVertical(Side side) {
    return MemberWith<Side>(kSideSteps, {0, SideOffsetY(side)});
}

bool IsDiagonalSide(Side side) {
    return SideOffsetX(side) != 0 && SideOffsetY(side) != 0;
}

RescueGingerManSize GetRescueGingerManSize(int width, int height) {
    // A size that is not in the table, such as 3 by 3, gives `Null`.
    return MemberWith<RescueGingerManSize>(kRescueSizes, {width, height});
}

int GetRescueGingerManSizeWidth(RescueGingerManSize size) {
    return CellsOf(kRescueSizes, size).x;
}

int GetRescueGingerManSizeHeight(RescueGingerManSize size) {
    return CellsOf(kRescueSizes, size).y;
}

} // namespace plum::Utils
