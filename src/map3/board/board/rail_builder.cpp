// Lays the rails: closed loops of cells whose contents move on by one cell after each turn.

#include "engine/base/lists.h"
#include "engine/base/random.h"
#include "map3/board/board/board_fixtures.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/cells/slot.h"
#include "map3/board/input/content_assistant.h"
#include "map3/board/level/level_text.h"
#include "map3/board/level/map_data.h"

#include <fmt/format.h>

namespace plum {

namespace {

Slot* NextRailCell(const BoardManager& board, const Slot& cell) {
    const auto& nextPositions = board.boardData->dicRailNextPosition;
    const auto next = nextPositions.find(cell.Position());
    return next == nextPositions.end() ? nullptr : board.GetSlot(next->second);
}

/// The cells of the loop through `start`, in their order; none when the rail never comes back to it.
std::vector<Slot*> RailLoopThrough(const BoardManager& board, Slot* start) {
    std::vector<Slot*> loop;
    Slot* cell = start;
    while (cell && !Contains(loop, cell)) {
        loop.push_back(cell);
        cell = NextRailCell(board, *cell);
    }
    return cell == start ? loop : std::vector<Slot*>();
}

/// Shows the belt in a cell. It follows the loop, and at a jump the cell's rail picture.
void DrawRailBelt(const BoardManager& board, const Slot& previous, const Slot& cell, const Slot& next) {
    const RailCourse picture = RailCourseOf(board.boardData->railImage[cell.Position()]);
    const auto firstKnown = [](Side side, Side fallback) { return side != Side::Null ? side : fallback; };

    Side from = firstKnown(cell.Position().SideTowards(previous.Position()), picture.from);
    Side to = firstKnown(cell.Position().SideTowards(next.Position()), picture.to);
    to = firstKnown(to, firstKnown(Utils::MirrorSide(from), Side::Right));
    from = firstKnown(from, Utils::MirrorSide(to));

    // The templates enter from the top.
    const int bend =
        static_cast<int>(BoardManager::TurnFromTopTo(to) - BoardManager::TurnFromTopTo(from) + 360) % 360;
    const char* belt = bend == 90 ? "RailTopToLeft" : bend == 270 ? "RailTopToRight" : "RailStraight";
    ContentAssistant::GetItem(belt, cell.Owner(), Vec2(0), BoardManager::TurnFromTopTo(from));
}

void AddRailPortals(const BoardManager& board, const Slot& cell, const Slot& next, int color) {
    const std::string portal = fmt::format("EffPotal{}", kChipColorLetters[color % kChipColors]);
    const Side leaving = RailCourseOf(board.boardData->railImage[cell.Position()]).to;
    const Side arriving = RailCourseOf(board.boardData->railImage[next.Position()]).from;

    ContentAssistant::GetItem(portal, cell.Owner(), Vec2(0), BoardManager::TurnFromTopTo(leaving));
    ContentAssistant::GetItem(portal, next.Owner(), Vec2(0), BoardManager::TurnFromTopTo(arriving));
}

/// `portalColor` goes on to the next colour with each jump.
void LayRailLoop(const BoardManager& board, const std::vector<Slot*>& loop, int& portalColor) {
    for (size_t index = 0; index < loop.size(); ++index) {
        Slot& cell = *loop[index];
        Slot& next = *loop[(index + 1) % loop.size()];

        cell.railNextSlot = &next;
        DrawRailBelt(board, *loop[(index + loop.size() - 1) % loop.size()], cell, next);
        if (std::abs(next.x - cell.x) > 1 || std::abs(next.y - cell.y) > 1) {
            AddRailPortals(board, cell, next, portalColor++);
        }
    }
}

} // namespace

RailCourse RailCourseOf(int railImage) {
    using enum Side;
    constexpr RailCourse kCourses[] = {
        {Left, Right},   {Right, Left},  {Top, Bottom}, {Bottom, Top},  // straight
        {Bottom, Right}, {Left, Bottom}, {Top, Left},   {Right, Top},   // clockwise corners
        {Right, Bottom}, {Top, Right},   {Left, Top},   {Bottom, Left}, // the other corners
        {Left, Right},   {Right, Left},  {Top, Bottom}, {Bottom, Top},  // straight again
    };
    return HasIndex(kCourses, railImage - 1) ? kCourses[railImage - 1] : RailCourse();
}

void SetRailSlot(BoardManager& board) {
    int portalColor = LooksRandom().Range(0, kChipColors);
    std::vector<std::string> strayCells;

    board.listRailStartSlot.clear();
    for (Slot* cell : board.AllSlots()) {
        cell->isRailRoad = board.boardData->rail[cell->Position()];
        if (!cell->isRailRoad || cell->railNextSlot) {
            continue;
        }

        if (const std::vector<Slot*> loop = RailLoopThrough(board, cell); loop.empty()) {
            strayCells.push_back(fmt::format("{},{}", cell->x, cell->y));
        } else {
            board.listRailStartSlot.emplace_back(cell);
            LayRailLoop(board, loop, portalColor);
        }
    }

    if (!strayCells.empty()) {
        ReportLevelFault(MapData::Main().gid, "these rail cells are part of no closed loop",
                         fmt::format("{}", fmt::join(strayCells, " ")));
    }
}

} // namespace plum
