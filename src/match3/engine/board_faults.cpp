#include "match3/engine/board_faults.h"

#include "engine/base/lists.h"
#include "match3/engine/match_manager.h"
#include "match3/engine/mission_manager.h"
#include "match3/engine/snapshot.h"
#include "match3/stage/stage_data.h"

#include <algorithm>
#include <bitset>

namespace plum {

namespace {

using Faults = std::vector<std::string>;

/// Whether pieces that leave `cell` can come back to it: straight, through warps or sideways.
bool LiesOnACircle(const Board* cell) {
    std::bitset<kCellCount> upstream;
    std::vector<const Board*> open{cell};
    while (!open.empty() && !upstream[cell->Index()]) {
        const Board* next = open.back();
        open.pop_back();

        Cells sources{next->m_WarpInBoard, next->DropLeft(), next->DropRight()};
        std::ranges::copy(next->Drops(), std::back_inserter(sources));
        for (const Board* source : sources) {
            if (source && !source->IsPanelFixed() && !upstream[source->Index()]) {
                upstream.set(source->Index());
                open.push_back(source);
            }
        }
    }
    return upstream[cell->Index()];
}

/// Chains are found by starting at their first cell. A chain that is fed only by a circle has no first cell,
/// so its pieces never move.
bool ChainHasABeginning(const Board* cell) {
    for (int steps = 0; steps < kCellCount; ++steps) {
        if (!cell || cell->IsPanelFixed() || cell->HasSeveralFeeders()) {
            return true;
        }
        cell = cell->RealDrop();
    }
    return false;
}

/// Whether a resting piece could slide in diagonally. The cell tries only one of the two sides, so neither of
/// them may be needed by another cell.
bool CouldTakeASlide(const Board* cell) {
    Cells sides{cell->DropLeft(), cell->DropRight()};
    std::erase(sides, nullptr);
    // Ice cream spreads after the last fall. Where it took one of the two pieces, the cell looks again in the
    // next move.
    if (std::ranges::any_of(sides,
                            [](const Board* side) { return side->GetPanel(PanelType::IceCream_Block); })) {
        return false;
    }
    std::erase_if(sides, [](const Board* side) { return !side->IsNowItemDrop(); });

    const auto flowsAlike = [cell](const Board* side) {
        return side->PossibleDrop_Dirs == cell->PossibleDrop_Dirs;
    };
    // A piece that has gone round through a warp waits at its entry until the next move.
    const auto isFree = [](const Board* side) {
        return side->CheckLastDrop() && !(side->m_IsWarpInBoard && LiesOnACircle(side));
    };
    return std::ranges::any_of(sides, flowsAlike) && std::ranges::all_of(sides, isFree);
}

bool CouldBeFed(const Board* cell) {
    const auto gives = [](const Board* source) {
        return source && source->IsNowItemDrop() && !source->m_IsWarpInBoard;
    };
    if (cell->m_IsWarpOutBoard) {
        return cell->m_WarpInBoard && cell->m_WarpInBoard->IsNowItemDrop();
    }
    if (cell->HasSeveralFeeders()) {
        // A cell with several feeders picks one at random, and may pick the edge of the field.
        return !Contains(cell->Drops(), nullptr) && std::ranges::any_of(cell->Drops(), gives);
    }

    const Board* source = cell->GetDropBoard();
    if (!source || source->m_IsCreatorEmpty) {
        return cell->m_CSD->SpawnsAt({cell->X, cell->Y});
    }
    return source->m_PieceCreator || gives(source) || (!source->HasSeveralFeeders() && CouldTakeASlide(cell));
}

/// Whether the cell is empty although a piece could fall in. On a circle that is allowed, because no piece
/// goes round twice in a move.
bool IsEmptyWithoutReason(const Board* cell) {
    return cell->IsNowItemEmpty() && CouldBeFed(cell) && ChainHasABeginning(cell) && !LiesOnACircle(cell);
}

void CheckCell(const Board* cell, Faults& faults) {
    const auto expect = [&](bool holds, std::string_view fault) {
        if (!holds) {
            faults.push_back(fmt::format("cell {},{} {}", cell->X, cell->Y, fault));
        }
    };

    expect(!cell->IsBusy() && !cell->AreTilesGuarded(), "is marked busy");
    expect(cell->EarnedPiece() == ItemType::None, "still owes a special piece");
    expect(!IsEmptyWithoutReason(cell), "is empty, although it could be fed");

    const Item* item = cell->Piece();
    if (!item) {
        return;
    }
    const Vec2 offset = item->Owner()->WorldPosition() - cell->GetBoardPos();
    expect(item->m_Board == cell, "holds a piece that belongs to another cell");
    expect(cell->IsItemExist(), "holds a piece that is back in the pool");
    expect(cell->IsPanelItemExist(), "holds a piece where a tile bars it");
    expect(glm::length(offset) < 0.01f, "holds a piece that stands elsewhere");
    expect(IsRealColor(item->m_Color) == HasColor(item->m_ItemType), "holds a piece of a wrong colour");
}

/// A piece that a monster eats still flies when the board is at rest, so the pieces are counted wherever they
/// are.
void CheckLiveCounts(const MatchManager& match, Faults& faults) {
    LiveCounts present;
    for (const Item* item : match.GameField->GetComponentsInChildren<Item>()) {
        if (int* count = item->Owner()->IsActive() ? present.Of(item->m_ItemType) : nullptr) {
            ++*count;
        }
    }
    present.iceCreams = static_cast<int>(std::ranges::count_if(
        match.m_ListBoard, [](const Board* cell) { return cell->GetPanel(PanelType::IceCream_Block); }));

    const auto expect = [&](int LiveCounts::* kind, std::string_view name) {
        const int counted = Pieces().live.*kind;
        if (counted != present.*kind) {
            faults.push_back(
                fmt::format("{} {} are counted, but there are {}", counted, name, present.*kind));
        }
    };
    expect(&LiveCounts::donuts, "donuts");
    expect(&LiveCounts::spirals, "spirals");
    expect(&LiveCounts::timeBombs, "time bombs");
    expect(&LiveCounts::mysteries, "mysteries");
    expect(&LiveCounts::chameleons, "chameleons");
    expect(&LiveCounts::jellyBears, "jelly bears");
    expect(&LiveCounts::keys, "keys");
    expect(&LiveCounts::foods, "foods");
    expect(&LiveCounts::iceCreams, "ice creams");
}

/// The goals as the level would count them if it began with the board as it is now.
std::vector<MissionInfo> CountGoalsOnBoard(const MatchManager& match, const std::vector<MissionInfo>& goals) {
    Stage now = Snapshot(match);
    for (const Board* cell : match.m_ListBoard) {
        if (cell->m_DefaultPanel) {
            now.panels[cell->Index()].listinfo.push_back({PanelType::Default_Full});
        }
    }
    now.missionInfo = goals;
    DataManager::CompleteGoals(now);
    return now.missionInfo;
}

/// More of this kind can appear during play without raising the goal.
bool CanOutnumberItsGoal(MissionKind kind) {
    const bool comesFromMysteries = kind == MissionKind::Bread || kind == MissionKind::IceCage ||
                                    kind == MissionKind::LollyCage || kind == MissionKind::IceCream;
    return kind == MissionKind::TimeBomb || (comesFromMysteries && Pieces().hasMysteryOpened);
}

void CheckGoals(const MatchManager& match, const std::vector<MissionInfo>& goals, Faults& faults) {
    const std::vector<MissionInfo> onBoard = CountGoalsOnBoard(match, goals);
    for (const MissionInfo& goal : goals) {
        const int left = FindBy(onBoard, goal.kind, &MissionInfo::kind)->count;
        if (goal.count < 0) {
            faults.push_back(fmt::format("the goal {} is at {}", EnumName(goal.kind), goal.count));
        } else if (goal.count > left || (goal.count < left && !CanOutnumberItsGoal(goal.kind))) {
            faults.push_back(fmt::format("the goal {} is at {}, but {} are on the board", EnumName(goal.kind),
                                         goal.count, left));
        }
    }
}

} // namespace

std::vector<std::string> FindBoardFaults(const MatchManager& match, const MissionManager& missions) {
    Faults faults;
    for (const Board* cell : match.m_ListBoard) {
        CheckCell(cell, faults);
    }
    CheckLiveCounts(match, faults);
    CheckGoals(match, missions.List_MsInfo_PC, faults);
    return faults;
}

} // namespace plum
