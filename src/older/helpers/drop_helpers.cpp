/*
 * Finds where pieces come to rest, checks whether a column is full, follows a conveyor belt by one
 * step and slides the field into view. The functions share no state and work on the cells, belt or
 * object passed in.
 */
#include "older/helpers/drop_helpers.h"

#include "engine/base/log.h"
#include "engine/tween/tween.h"
#include "match3/pieces/tiles/belt.h"

#include <algorithm>

namespace plum {

Cells DropStartSetting(const Cells& field) {
    Cells starts;
    std::ranges::copy_if(field, std::back_inserter(starts), [](const Board* cell) {
        const Board* below = cell->Bottom();
        // Gaps are looked through, so a cell above two gaps and a fixed panel still counts as a
        // lowest cell.
        while (below && below->IsGap()) {
            below = below->Bottom();
        }
        const bool endsHere = !below || below->IsPanelFixed() || below->m_IsWarpOutBoard;
        return endsHere && !cell->IsPanelFixed() && !cell->m_IsWarpInBoard;
    });
    return starts;
}

bool CheckDropEnd(const Cells& field, int x) {
    // A column with no cells in the list also counts as full.
    return std::ranges::all_of(field, [x](const Board* cell) { return cell->X != x || cell->IsItemExist(); });
}

ConveyerBeltPanel* GetNextCoveyerBelt(const ConveyerBeltPanel* belt) {
    if (belt->m_ConveyerBeltInfo.Type == ConveyerBeltType::End) {
        return nullptr;
    }

    const Board* next = belt->m_Board->At(belt->m_ConveyerBeltInfo.Dir_Out);
    if (!next) {
        LogError("The belt at {},{} leads off the field", belt->m_Board->X, belt->m_Board->Y);
        return nullptr;
    }
    return next->GetConveyerBeltPanel();
}

void AnimateField(SceneObject* field) {
    field->position = {12.12f, 2.2727273f, 0};
    // Overshoots to -3.08, then settles back at -2.88.
    Sequence(field).Append(TweenLocalMoveX(field, -3.08f, 0.7f)).Append(TweenLocalMoveX(field, -2.88f, 0.1f));
}

} // namespace plum
