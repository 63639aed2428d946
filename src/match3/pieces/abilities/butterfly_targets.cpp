#include "match3/pieces/abilities/butterfly_targets.h"

#include "engine/base/lists.h"
#include "engine/base/random.h"
#include "match3/engine/cells/board.h"
#include "match3/pieces/items/item.h"
#include "match3/pieces/tiles/panel_multi.h"

#include <algorithm>

namespace plum {

namespace {

bool IsBusy(const Board* cell) {
    return cell->IsPieceBursting() || cell->AreTilesGuarded();
}

bool IsBottled(Board* cell) {
    return cell->GetPanel(PanelType::Bottle_Cage) != nullptr;
}

bool HasFreePiece(Board* cell, ItemType type) {
    return cell->IsNowItemBrust() && cell->Piece()->m_ItemType == type && !IsBottled(cell);
}

bool HasFreeTile(Board* cell, PanelType type) {
    return !IsBusy(cell) && cell->GetPanel(type) && !IsBottled(cell);
}

bool WantsJam(Board* cell) {
    if (IsBusy(cell) || cell->IsPanelNeverMission() || cell->GetPanel(PanelType::Jam)) {
        return false;
    }
    return cell->Tiles().empty() || (cell->Tiles()[0]->PanelBrust && cell->Tiles()[0]->Defence > 0);
}

bool Serves(Board* cell, MissionKind kind) {
    if (kind >= MissionKind::Red && kind <= MissionKind::Orange) {
        return HasFreePiece(cell, ItemType::Normal) && GoalOfColor(cell->Piece()->m_Color) == kind;
    }

    switch (kind) {
    case MissionKind::Donut: return HasFreePiece(cell, ItemType::Donut);
    case MissionKind::Spiral: return HasFreePiece(cell, ItemType::Spiral);
    case MissionKind::Bottle: return HasFreePiece(cell, ItemType::Key);
    case MissionKind::TimeBomb: return HasFreePiece(cell, ItemType::TimeBomb);
    case MissionKind::Bear: return HasFreePiece(cell, ItemType::JellyBear);
    case MissionKind::Bread: return HasFreeTile(cell, PanelType::Bread_Block);
    case MissionKind::Cracker: return HasFreeTile(cell, PanelType::Cracker);
    case MissionKind::S_Tree: return HasFreeTile(cell, PanelType::S_Tree);
    case MissionKind::IceCream: return HasFreeTile(cell, PanelType::IceCream_Block);
    case MissionKind::IceCage: return HasFreeTile(cell, PanelType::Ice_Cage);
    case MissionKind::LollyCage: return !IsBusy(cell) && cell->GetPanel(PanelType::Lolly_Cage);
    case MissionKind::Stele:
        return HasFreeTile(cell, PanelType::Stele) && cell->GetPanel(PanelType::Stele_Hide);
    case MissionKind::Jam: return WantsJam(cell);
    case MissionKind::Wafer:
        return HasFreeTile(cell, PanelType::Wafer_floor) && cell->IsNowPanelBrustDestroy() &&
               !cell->GetPanel(PanelType::Ring);
    default: return false;
    }
}

/// Appends the quarters of a cake that still take hits.
void GetRemainCakeBoard(const CakePanel* anchor, Cells& list) {
    Board* corner = anchor->m_Board;
    for (Board* cell : {corner, corner->Right(), corner->Bottom(), corner->BottomRight()}) {
        const CakePanel* quarter = cell ? cell->GetPanel<CakePanel>() : nullptr;
        if (quarter && !quarter->IsFinished()) {
            list.push_back(cell);
        }
    }
}

/// Appends what stands in the way of the food in `cell`.
void AddCellsBelowFood(Board* cell, Cells& list) {
    if (!cell->IsItemExist() || !IsFood(cell->Piece()->m_ItemType) || IsBottled(cell) ||
        cell->GetPanel(PanelType::Lolly_Cage)) {
        return;
    }

    for (Board* below : cell->DropReference()) {
        // The butterfly clears its target's busy marks when it arrives, which would break a burst that is
        // running there.
        if (!below->IsNowBoardBrust() || below->IsPieceBursting()) {
            continue;
        }

        const CakePanel* quarter = below->GetPanel<CakePanel>();
        if (quarter && quarter->CakePanel_A) {
            GetRemainCakeBoard(quarter->CakePanel_A, list);
        } else {
            list.push_back(below);
        }
    }
}

/// The goal that comes before all others, or `None`.
MissionKind LeadingGoal(const std::vector<MissionInfo>& goals, bool isJam) {
    const auto isOpen = [&](MissionKind kind) {
        return std::ranges::any_of(
            goals, [&](const MissionInfo& goal) { return goal.kind == kind && goal.count > 0; });
    };

    if (Contains(goals, MissionKind::Stele, &MissionInfo::kind)) {
        return MissionKind::Stele;
    }
    if (isOpen(MissionKind::Wafer)) {
        return MissionKind::Wafer;
    }
    if (isJam && isOpen(MissionKind::Jam)) {
        return MissionKind::Jam;
    }
    for (const MissionInfo& goal : goals) {
        if (IsFood(goal.kind) && goal.count > 0) {
            return goal.kind;
        }
    }
    return MissionKind::None;
}

void AddTargetsOfOtherGoals(const Cells& field, const std::vector<MissionInfo>& goals, Cells& list) {
    for (const MissionInfo& goal : goals) {
        const bool canLead = goal.kind == MissionKind::Stele || goal.kind == MissionKind::Wafer ||
                             goal.kind == MissionKind::Jam || IsFood(goal.kind);
        if (goal.count > 0 && !canLead) {
            GetMissionTargetBoards(field, goal.kind, list);
        }
    }
}

void AddBreakableTiles(const Cells& field, Cells& list) {
    for (Board* cell : field) {
        if (cell->IsPieceBursting() || !cell->IsNowPanelBrustDestroy()) {
            continue;
        }

        const CakePanel* quarter = cell->GetPanel<CakePanel>();
        if (!quarter) {
            list.push_back(cell);
        } else if (quarter->m_PanelType == PanelType::Cake_A) {
            GetRemainCakeBoard(quarter, list);
        }
    }
}

} // namespace

void GetMissionTargetBoards(const Cells& field, MissionKind kind, Cells& list) {
    for (Board* cell : field) {
        if (IsFood(kind)) {
            AddCellsBelowFood(cell, list);
        } else if (Serves(cell, kind)) {
            list.push_back(cell);
        }
    }
}

Cells GetFlyTargetBoards(const Cells& field, const std::vector<MissionInfo>& goals, bool isJam) {
    Cells list;
    GetMissionTargetBoards(field, LeadingGoal(goals, isJam), list);
    if (list.empty()) {
        AddTargetsOfOtherGoals(field, goals, list);
    }
    if (list.empty() && !Contains(goals, MissionKind::Bottle, &MissionInfo::kind)) {
        GetMissionTargetBoards(field, MissionKind::Bottle, list);
    }
    if (list.empty()) {
        AddBreakableTiles(field, list);
    }
    if (list.empty()) {
        std::ranges::copy_if(field, std::back_inserter(list),
                             [](Board* cell) { return cell->IsNowItemBrust(); });
    }
    return list;
}

Board* GetFlyTargetBoard(const Cells& field, const std::vector<MissionInfo>& goals, bool isJam) {
    const Cells list = GetFlyTargetBoards(field, goals, isJam);
    return list.empty() ? nullptr : RulesRandom().Pick(list);
}

} // namespace plum
