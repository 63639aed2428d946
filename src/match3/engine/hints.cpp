/*
 * Picks the cells of a possible move or of the level's focus and lets their pieces pulse. Hint and
 * focus each own a list of running pulses, and a list that is not empty is what counts as shown.
 * When no move is found the list stays empty, so the next HintOffer searches again.
 */
#include "match3/engine/hints.h"

#include "match3/engine/legal_moves.h"
#include "match3/engine/match_manager.h"

#include <algorithm>
#include <ranges>

namespace plum {

namespace {

constexpr float kPulseScale = 1.3f;
constexpr float kPulseSeconds = 0.7f;

} // namespace

void Hints::HintOffer() {
    if (!IsHintShown()) {
        StartPulses(List_HintItem, GetHintBoard());
    }
}

Cells Hints::GetHintBoard() const {
    for (Board* cell : match.m_ListBoard | std::views::reverse) {
        if (!cell->IsNowMatchSwitch()) {
            continue;
        }
        for (const SQR_DIR side : {SQR_DIR::TOP, SQR_DIR::LEFT, SQR_DIR::BOTTOM, SQR_DIR::RIGHT}) {
            // Imagines the cell's piece moved to the neighbour on that side. The direction back is
            // left out, because the piece would no longer be there: after a move to the top, the
            // bottom is not searched.
            Cells line = GetPossibleMatch(cell->At(side), cell->Piece()->m_Color, Opposite(side));
            if (!line.empty()) {
                // The line holds only the pieces that stay put. Adding the moving one turns two
                // cells into the full three.
                line.push_back(cell);
                return line;
            }
        }
    }

    for (Board* cell : match.m_ListBoard | std::views::reverse) {
        for (Board* partner : cell->Sides()) {
            if (IsPossibleCombin(cell, partner)) {
                return {cell, partner};
            }
        }
    }
    return {};
}

void Hints::HintInit() {
    StopPulses(List_HintItem);
}

void Hints::FocusShow() {
    if (match.m_StepType == StepType::Wait) {
        StartPulses(List_FocusItem, FocusCells());
    }
}

void Hints::FocusInit() {
    StopPulses(List_FocusItem);
}

Cells Hints::FocusCells() const {
    Cells cells;
    for (const int index : match.m_CSD->focus) {
        // The range is tested first, because the index comes from the level's data and is used to
        // read the board list.
        if (index >= 0 && index < kCellCount && match.m_ListBoard[index]->Piece()) {
            cells.push_back(match.m_ListBoard[index]);
        }
    }
    return cells;
}

bool Hints::FocusContainsItem(ItemType type) const {
    return std::ranges::any_of(List_FocusItem,
                               [type](const Pulse& pulse) { return pulse.item->m_ItemType == type; });
}

void Hints::StartPulses(std::vector<Pulse>& pulses, const Cells& cells) {
    for (const Board* cell : cells) {
        const Tween tween = TweenScale(cell->Piece()->Owner(), kPulseScale, kPulseSeconds);
        // The pulse never ends by itself, so the tween is kept for StopPulses.
        pulses.push_back({cell->Piece(), tween.SetEase(Ease::InOutSine).SetLoops(kForever, Loop::Yoyo)});
    }
}

void Hints::StopPulses(std::vector<Pulse>& pulses) {
    for (const auto& [item, tween] : pulses) {
        if (tween.IsActive()) {
            tween.Kill();
            // The pulse may be stopped halfway, which would leave the piece enlarged.
            item->Owner()->SetScale(1);
        }
    }
    pulses.clear();
}

} // namespace plum
