/*
 * Estimates what a swap is worth by adding up what it would hit. The constructor records the open
 * goals and a value for the ground of each cell, and the scoring methods combine these with the
 * pieces now on the board. `OfSwap` either prices a combination of two pieces or tries the swap on
 * the real board, scores the matches at both ends and swaps back. The recorded values are not
 * updated, so make a new object after the board has changed.
 */
#include "tools/bots/board_worth.h"

#include "match3/engine/legal_moves.h"
#include "match3/engine/match_manager.h"
#include "match3/engine/mission_manager.h"
#include "match3/pieces/tiles/panel_kinds.h"

#include <algorithm>

namespace plum {

namespace {

// For a hit that serves an open goal. Callers scale it, from half for a normal piece of a wanted
// colour to ten times for a wanted combination.
constexpr float kGoalWorth = 5;
/// For removing one layer of an obstacle that is not a goal.
constexpr float kObstacleWorth = 2;
/// For clearing a piece in the lowest row, which makes the most pieces fall.
constexpr float kDepthWorth = 0.4f;
/// A time bomb is worth this much divided by the moves it has left.
constexpr float kTimeBombWorth = 60;
/// For creating a special piece, per cell that it will clear.
constexpr float kPromiseWorth = 1.2f;

// Tiles without a goal of their own give `None`, which earns nothing extra while no open goal has
// that kind.
MissionKind GoalOfTile(PanelType type) {
    switch (type) {
    case PanelType::Bread_Block: return MissionKind::Bread;
    case PanelType::Lolly_Cage: return MissionKind::LollyCage;
    case PanelType::Ice_Cage: return MissionKind::IceCage;
    case PanelType::Cracker: return MissionKind::Cracker;
    case PanelType::S_Tree: return MissionKind::S_Tree;
    case PanelType::Wafer_floor: return MissionKind::Wafer;
    case PanelType::IceCream_Block: return MissionKind::IceCream;
    default: return MissionKind::None;
    }
}

/// How much a special piece clears, roughly, and the goal that counts it.
struct Special {
    int cells = 0;
    MissionKind goal = MissionKind::None;
};

// Zero cells means that the piece is not special. `OfCombination` relies on this to recognise a
// colour bomb swapped with an ordinary piece.
Special SpecialOf(ItemType type) {
    switch (type) {
    case ItemType::Butterfly: return {4};
    case ItemType::Line_X:
    case ItemType::Line_Y: return {7, MissionKind::Line};
    case ItemType::Line_C: return {9, MissionKind::Cross};
    case ItemType::Bomb: return {9, MissionKind::Bomb};
    case ItemType::Rainbow: return {18, MissionKind::Rainbow};
    case ItemType::Ghost: return {20};
    default: return {};
    }
}

/// The goal that counts a combination of two special pieces. In `MissionKind` these follow the goal of the
/// higher piece, in the order of the lower one: line, cross, bomb, colour bomb.
MissionKind GoalOfPair(ItemType first, ItemType second) {
    constexpr std::array kRanks{MissionKind::Line, MissionKind::Cross, MissionKind::Bomb,
                                MissionKind::Rainbow};
    // Comparing goals works because `MissionKind` lists line, cross, bomb and rainbow in rising
    // order. A bomb with a line piece has `Bomb` as the higher goal and finds `Line` at position
    // 0, so the result is the kind right after `Bomb`. With a cross it is the second one after.
    const MissionKind higher = std::max(SpecialOf(first).goal, SpecialOf(second).goal);
    const auto lower = std::ranges::find(kRanks, std::min(SpecialOf(first).goal, SpecialOf(second).goal));
    if (lower == kRanks.end()) {
        return MissionKind::None;
    }
    return static_cast<MissionKind>(static_cast<int>(higher) + 1 + (lower - kRanks.begin()));
}

/// The piece that a match of the anchor and these cells earns.
ItemType EarnedBy(const Board* anchor, const Cells& others) {
    // The anchor is not among the others, so four others in its row make five in a row.
    const auto across = std::ranges::count(others, anchor->Y, &Board::Y);
    const auto down = std::ranges::count(others, anchor->X, &Board::X);
    if (across >= 4 || down >= 4) {
        return ItemType::Rainbow;
    }
    if (across >= 2 && down >= 2) {
        // Tells a corner from a crossing. If the colour stops at the anchor both in its row and in
        // its column, the shape is an L and earns a bomb. If it goes on to both sides in either of
        // them, as in a T or a plus, it earns a cross.
        const bool endsRow = !anchor->CheckColorMatch(anchor->Piece()->m_Color, SQR_DIR::LEFT) ||
                             !anchor->CheckColorMatch(anchor->Piece()->m_Color, SQR_DIR::RIGHT);
        const bool endsColumn = !anchor->CheckColorMatch(anchor->Piece()->m_Color, SQR_DIR::TOP) ||
                                !anchor->CheckColorMatch(anchor->Piece()->m_Color, SQR_DIR::BOTTOM);
        return endsRow && endsColumn ? ItemType::Bomb : ItemType::Line_C;
    }
    if (across >= 3 || down >= 3) {
        // Stands for both directions, since `SpecialOf` gives the two line pieces the same cells
        // and goal.
        return ItemType::Line_X;
    }
    // A cell in neither the row nor the column of the anchor means a square. Its three others
    // count 1 across and 1 down, and 2 < 3 gives a butterfly. A plain row of three counts 2 of 2
    // and earns nothing.
    return across + down < std::ssize(others) ? ItemType::Butterfly : ItemType::None;
}

} // namespace

BoardWorth::BoardWorth(const MatchManager& running) : match(running) {
    for (const MissionInfo& goal : MissionManager::Instance()->List_MsInfo_PC) {
        if (goal.count > 0) {
            wanted.set(static_cast<size_t>(goal.kind));
        }
    }

    // The goals must be known by now, because `OfTiles` asks for them.
    for (const Board* cell : match.m_ListBoard) {
        ground[cell->Index()] =
            OfTiles(cell) + (cell->Piece() ? kDepthWorth * cell->Y / MatchDefine::MaxY : 0);
    }
    // Comes last because it adds to the ground values, which the loop above assigns.
    MarkWaysOfFood();
}

/// A food sinks when the pieces that lie in its way are cleared.
void BoardWorth::MarkWaysOfFood() {
    for (const Board* cell : match.m_ListBoard) {
        if (!cell->Piece() || !IsFood(cell->Piece()->m_ItemType)) {
            continue;
        }

        // Walks from the food to the cell where it arrives, which is marked too, while the food's
        // own cell is not. Ways that overlap add up. The step limit ends the walk if warps or drop
        // directions lead in a circle.
        for (int steps = 0; cell && !cell->m_FoodArrive && steps < 2 * MatchDefine::MaxY; ++steps) {
            cell =
                cell->m_IsWarpInBoard ? cell->m_WarpOutBoard : cell->At(Opposite(SideOf(cell->Drop_Dir())));
            if (cell && !cell->IsGap()) {
                ground[cell->Index()] += kGoalWorth;
            }
        }
    }
}

float BoardWorth::OfGoal(MissionKind kind) const {
    return IsWanted(kind) ? kGoalWorth : 0;
}

float BoardWorth::OfPiece(const Item* item) const {
    switch (item->m_ItemType) {
    // 1 for an ordinary colour and 3.5 for one that a goal asks for.
    case ItemType::Normal: return 1 + OfGoal(GoalOfColor(item->m_Color)) / 2;
    case ItemType::Donut: return kObstacleWorth + OfGoal(MissionKind::Donut);
    case ItemType::Spiral: return kObstacleWorth + OfGoal(MissionKind::Spiral);
    case ItemType::JellyBear: return 1 + 3 * OfGoal(MissionKind::Bear);
    case ItemType::Key: return kObstacleWorth + 3 * OfGoal(MissionKind::Bottle);
    case ItemType::TimeBomb:
        // With 3 moves left this is 20, and 30 if time bombs are a goal. The lower bound of 1
        // avoids dividing by zero when the count has run out.
        return kTimeBombWorth / std::max(item->m_Value, 1) + 2 * OfGoal(MissionKind::TimeBomb);
    default: return 1 + 2 * OfGoal(SpecialOf(item->m_ItemType).goal);
    }
}

float BoardWorth::OfTiles(const Board* cell) const {
    const Panel* top = cell->ExposedPanel();
    if (!top) {
        return 0;
    }

    // A goal under the top tile counts as much as a goal on top. The two are not added, so a tile
    // is worth either 2 or 7.
    const bool hidesGoal = cell->GetPanel(PanelType::Stele) ||
                           (IsWanted(MissionKind::Wafer) && cell->GetPanel(PanelType::Wafer_floor));
    return kObstacleWorth + (hidesGoal ? kGoalWorth : OfGoal(GoalOfTile(top->m_PanelType)));
}

float BoardWorth::OfHit(const Board* cell) const {
    // The ground counts even if the piece cannot burst now.
    return ground[cell->Index()] + (cell->IsNowItemBrust() ? OfPiece(cell->Piece()) : 0);
}

/// The worth of what breaks next to a piece that bursts.
float BoardWorth::OfNeighbours(const Board* cell) const {
    float worth = 0;
    for (const Board* beside : cell->Sides()) {
        if (!beside || !cell->IsNowItemBrust()) {
            continue;
        }

        // A cracker breaks only next to a piece of its own colour. Each neighbour counts once, as
        // a piece if that can burst and otherwise as ground.
        const auto* cracker = beside->IsPanelArountBrust() ? beside->GetPanel<CrackerPanel>() : nullptr;
        if (beside->IsNowItemBrust() && beside->IsItemArountBrust()) {
            worth += OfPiece(beside->Piece());
        } else if (beside->IsPanelArountBrust() && (!cracker || cracker->m_Color == cell->Piece()->m_Color)) {
            worth += ground[beside->Index()];
        }
    }
    return worth;
}

float BoardWorth::OfSquare(const Board* center, int reach) const {
    float worth = 0;
    for (const Board* cell : center->GetBoardAround(reach, false)) {
        worth += OfHit(cell);
    }
    return worth;
}

float BoardWorth::OfColor(ColorType color) const {
    float worth = 0;
    for (const Board* cell : match.m_ListBoard) {
        worth += cell->Piece() && cell->Piece()->m_Color == color ? OfHit(cell) : 0;
    }
    return worth;
}

float BoardWorth::OfAbility(ItemType type, const Board* cell) const {
    if (type == ItemType::Bomb) {
        return OfSquare(cell, 1);
    }
    if (!IsLinePiece(type)) {
        // A butterfly picks its own target, so it gets a flat 7, as for one obstacle that is a
        // goal. Other pieces add nothing for being matched.
        return type == ItemType::Butterfly ? kObstacleWorth + kGoalWorth : 0;
    }

    float worth = 0;
    for (const Board* other : match.m_ListBoard) {
        const int across = std::abs(other->X - cell->X);
        const int down = std::abs(other->Y - cell->Y);
        // A `Line_C` piece is taken to clear both diagonals: a cell two columns and two rows away
        // is hit.
        const bool isInLine = type == ItemType::Line_X   ? down == 0
                              : type == ItemType::Line_Y ? across == 0
                                                         : across == down;
        worth += isInLine ? OfHit(other) : 0;
    }
    return worth;
}

float BoardWorth::OfMatch(Board* anchor) const {
    if (anchor->FindMatchesAround().empty()) {
        return 0;
    }
    Cells shape = anchor->FindMatchesAround();
    const Special earned = SpecialOf(EarnedBy(anchor, shape));
    shape.push_back(anchor);

    const bool spreadsJam = std::ranges::any_of(shape, &Board::m_IsJamBoard);
    // Earning a bomb starts at 1 + 9 * 1.2 = 11.8, plus 10 if bombs are a goal.
    float worth = 1 + earned.cells * kPromiseWorth + 2 * OfGoal(earned.goal);
    for (const Board* cell : shape) {
        worth += OfHit(cell) + OfNeighbours(cell) + OfAbility(cell->Piece()->m_ItemType, cell);
        // One jam cell in the match spreads jam to the rest, so each cell without jam counts
        // towards that goal.
        worth += spreadsJam && !cell->m_IsJamBoard ? OfGoal(MissionKind::Jam) : 0;
    }
    return worth;
}

float BoardWorth::OfCombination(const Board* first, const Board* second) const {
    const auto [lower, higher] =
        std::minmax({first->Piece(), second->Piece()}, [](const Item* a, const Item* b) {
            return SpecialOf(a->m_ItemType).cells < SpecialOf(b->m_ItemType).cells;
        });
    const float goals =
        OfPiece(lower) + OfPiece(higher) + 10 * OfGoal(GoalOfPair(lower->m_ItemType, higher->m_ItemType));

    const int lowerCells = SpecialOf(lower->m_ItemType).cells;
    if (lowerCells == 0) {
        // The higher piece takes all pieces of the ordinary one's colour.
        return goals + OfColor(lower->m_Color);
    }

    // A pair clears about twice what its pieces would, from all over the board.
    const float share = 2.0f * (lowerCells + SpecialOf(higher->m_ItemType).cells) / kCellCount;
    // Takes the sum over the board times the share that is cleared. A line and a bomb clear about
    // 2 * (7 + 9) = 32 cells of average worth.
    return goals + share * OfSquare(first, MatchDefine::MaxX);
}

float BoardWorth::OfSwap(Board* first, Board* second) const {
    if (IsPossibleCombin(first, second)) {
        return OfCombination(first, second);
    }

    // The pieces really change places so that the match search sees the new board. Nothing may
    // return before they are swapped back, or scoring would alter the game.
    first->SwapPieceWith(second);
    const float worth = OfMatch(first) + OfMatch(second);
    first->SwapPieceWith(second);
    return worth;
}

} // namespace plum
