/*
 * Works out from the placed tiles where drops start, where pieces enter and which belt end belongs
 * to which start. Chains are walked downstream: from a source, the walk moves to neighbours whose
 * feeder is the current cell, and through warps, until nothing new follows. That walk runs only
 * when the level marks no start cells itself.
 */
#include "match3/engine/cells/drop_chains.h"

#include "engine/base/lists.h"
#include "match3/pieces/tiles/belt.h"

#include <algorithm>

namespace plum {

namespace {

void AppendOnce(Cells& cells, Board* cell) {
    if (!Contains(cells, cell)) {
        cells.push_back(cell);
    }
}

/// A warp interrupts the straight way from `cell` to `next`.
bool IsCutByWarp(const Board* cell, const Board* next) {
    // Where both cells flow the same way, a warp entrance in the upper cell cuts the link. Where
    // the flow turns, a warp exit in the next cell does.
    const bool flowsAlike = next->Drop_Dir() == cell->Drop_Dir();
    return flowsAlike ? cell->m_IsWarpInBoard : next->m_IsWarpOutBoard;
}

/// `path` holds the cells visited so far. A warp or a circle of feeders may lead back to one of them.
void CollectChainEnds(Board* cell, Cells& path, Cells& ends) {
    // Stays false when each follower is already on the path. In a circle A, B, A the walk from A
    // therefore stops at B and reports B as an end.
    bool goesOn = false;
    const auto follow = [&](Board* next) {
        if (!Contains(path, next)) {
            CollectChainEnds(next, path, ends);
            goesOn = true;
        }
    };

    path.push_back(cell);
    for (Board* next : {cell->Top(), cell->Bottom(), cell->Right(), cell->Left()}) {
        if (cell->IsPanelFixed() || !next || next->IsPanelFixed()) {
            continue;
        }

        // The walk does not enter a cell where chains merge. That cell becomes a start of its own
        // in GetBoardDropStartSetting.
        if (next->HasSeveralFeeders()) {
            if (Contains(next->PossibleDrop_Dirs, cell->Drop_Dir())) {
                AppendOnce(ends, cell);
            }
        } else if (next->Drop() == cell && !IsCutByWarp(cell, next)) {
            if (next->m_IsWarpOutBoard) {
                AppendOnce(ends, cell);
            }
            follow(next);
        }
    }
    if (cell->m_WarpOutBoard && !cell->m_WarpOutBoard->IsPanelFixed()) {
        follow(cell->m_WarpOutBoard);
    }
    // The path holds only the current branch, so two branches may visit the same cell. AppendOnce
    // keeps the ends unique.
    path.pop_back();

    if (!goesOn) {
        AppendOnce(ends, cell);
    }
}

bool IsChainSource(const Board* cell) {
    const Board* feeder = cell->Drop();
    return !feeder || feeder->IsPanelFixed() || feeder->HasSeveralFeeders() ||
           (feeder->m_IsWarpInBoard && !cell->m_IsWarpOutBoard);
}

} // namespace

Cells FindListDropBoards(Board* cell) {
    Cells path;
    Cells ends;
    CollectChainEnds(cell, path, ends);
    return ends;
}

Cells GetBoardDropStartSetting(const Cells& field) {
    Cells starts;
    // One marked cell is enough to skip the whole calculation below.
    std::ranges::copy_if(field, std::back_inserter(starts), &Board::isListDrop);
    if (!starts.empty()) {
        return starts;
    }

    for (Board* cell : field) {
        if (cell->IsPanelFixed()) {
            continue;
        }
        if (cell->HasSeveralFeeders()) {
            starts.push_back(cell);
        }
        if (IsChainSource(cell)) {
            for (Board* end : FindListDropBoards(cell)) {
                AppendOnce(starts, end);
            }
        }
    }
    return starts;
}

Cells GetGravitySetting(const Cells& field) {
    Cells heads;
    std::ranges::copy_if(field, std::back_inserter(heads), [](const Board* cell) {
        // A cell without feeders passes too, since all_of is true for an empty range.
        return std::ranges::all_of(cell->Drops(),
                                   [](const Board* feeder) { return !feeder || feeder->m_IsCreatorEmpty; });
    });
    return heads;
}

void ConveyerBeltAddSetting() {
    const std::vector<ConveyerBeltPanel*>& belts = Board::Lists().m_ListConveyerBeltPanel;
    for (ConveyerBeltPanel* start : belts) {
        for (const ConveyerBeltPanel* end : belts) {
            const ConveyerBeltInfo& first = start->m_ConveyerBeltInfo;
            const ConveyerBeltInfo& last = end->m_ConveyerBeltInfo;
            // The search does not stop at a match, so the last end with the same index wins. A
            // start without a match keeps its EndBoard.
            if (first.Type == ConveyerBeltType::Start && last.Type == ConveyerBeltType::End &&
                first.WaropIndex == last.WaropIndex) {
                start->EndBoard = end->m_Board;
            }
        }
    }
}

} // namespace plum
