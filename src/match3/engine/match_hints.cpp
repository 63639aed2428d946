// What the match manager does while the board waits: hints, the opening focus, and shuffles.

#include "match3/engine/match_manager.h"

#include "match3/engine/mission_manager.h"

#include <algorithm>
#include <ranges>

namespace plum {

namespace {

constexpr float kPulseScale = 1.3f;
constexpr float kPulseSeconds = 0.7f;

constexpr float kShuffleHalfSeconds = 0.5f;
constexpr int kMaxShuffles = 1000;
/// In some cells every colour makes a match; the piece then keeps the last one tried.
constexpr int kMaxRepaints = 20;

void RecolorPlainPieces(const Cells& field) {
    for (Board* cell : field) {
        for (int tries = 0; cell->Holds(ItemType::Normal) && tries < kMaxRepaints; ++tries) {
            cell->m_Item->SetColorRandomOther();
            if (cell->FindMatchesAround().empty()) {
                break;
            }
        }
    }
}

void ScalePlainPieces(const Cells& field, float to, Ease ease) {
    for (const Board* cell : field) {
        if (cell->Holds(ItemType::Normal)) {
            TweenScale(cell->m_Item->Owner(), to, kShuffleHalfSeconds).SetEase(ease);
        }
    }
}

} // namespace

bool MatchManager::ShufflingCheck() const {
    return std::ranges::all_of(m_ListBoard,
                               [this](const Board* cell) { return GetCanSwitching(cell).empty(); });
}

bool MatchManager::RecolorUntilMoveExists() {
    for (int tryCount = 0; tryCount < kMaxShuffles; ++tryCount) {
        RecolorPlainPieces(m_ListBoard);
        if (!ShufflingCheck()) {
            return true;
        }
    }
    return false;
}

void MatchManager::FailWithoutMove() {
    MissionManager::Instance()->m_FailType = FailType::ShufflingOver;
    SetStep(StepType::Fail);
}

void MatchManager::start_Shuffling() {
    if (ShufflingCheck() && !RecolorUntilMoveExists()) {
        FailWithoutMove();
    }
}

void MatchManager::Shuffling() {
    StartRoutine(Co_Shuffling());
}

Routine MatchManager::Co_Shuffling() {
    TheDisplay().ShufflingText();
    PlayLevelSound("shuffle");
    ScalePlainPieces(m_ListBoard, 0, Ease::InBack);
    co_await Seconds(kShuffleHalfSeconds);

    const bool hasMove = RecolorUntilMoveExists();
    ScalePlainPieces(m_ListBoard, 1, Ease::OutBack);
    co_await Seconds(kShuffleHalfSeconds);

    if (hasMove) {
        SetMatchState(MatchState::Playing);
    } else {
        FailWithoutMove();
    }
}

void MatchManager::HintOffer() {
    if (!m_HintOffer) {
        StartPulses(attempt.List_HintItem, GetHintBoard());
        m_HintOffer = !attempt.List_HintItem.empty();
    }
}

/// A line before a combination, and the lowest first.
Cells MatchManager::GetHintBoard() const {
    for (Board* cell : m_ListBoard | std::views::reverse) {
        if (!cell->IsNowMatchSwitch()) {
            continue;
        }
        for (const SQR_DIR side : {SQR_DIR::TOP, SQR_DIR::LEFT, SQR_DIR::BOTTOM, SQR_DIR::RIGHT}) {
            Cells line = GetPossibleMatch(cell->At(side), cell->m_Item->m_Color, Opposite(side));
            if (!line.empty()) {
                line.push_back(cell);
                return line;
            }
        }
    }

    for (Board* cell : m_ListBoard | std::views::reverse) {
        for (Board* partner : cell->Sides()) {
            if (IsPossibleCombin(cell, partner)) {
                return {cell, partner};
            }
        }
    }
    return {};
}

Cells MatchManager::GetPossibleMatch(const Board* cell, ColorType color, SQR_DIR exception) const {
    Cells lines;
    if (!cell || !cell->IsNowItemSwitch()) {
        return lines;
    }

    for (const SQR_DIR axis : {SQR_DIR::LEFT, SQR_DIR::TOP}) {
        Cells run;
        for (const SQR_DIR side : {axis, Opposite(axis)}) {
            if (side != exception) {
                cell->FindMatches_Dir_Recursive(color, side, &run);
            }
        }
        if (run.size() >= 2) {
            lines.insert(lines.end(), run.begin(), run.end());
        }
    }
    return lines;
}

void MatchManager::HintInit() {
    StopPulses(attempt.List_HintItem);
    m_HintOffer = false;
}

void MatchManager::FocusShow() {
    if (m_StepType == StepType::Wait) {
        StartPulses(attempt.List_FocusItem, FocusCells());
        m_IsFocus = !attempt.List_FocusItem.empty();
    }
}

Cells MatchManager::FocusCells() const {
    Cells cells;
    for (const int index : m_CSD->focus) {
        if (index >= 0 && index < kCellCount && m_ListBoard[index]->m_Item) {
            cells.push_back(m_ListBoard[index]);
        }
    }
    return cells;
}

void MatchManager::FocusInit() {
    StopPulses(attempt.List_FocusItem);
    m_IsFocus = false;
}

bool MatchManager::FocusContainsItem(ItemType type) const {
    return std::ranges::any_of(attempt.List_FocusItem,
                               [type](const Pulse& pulse) { return pulse.item->m_ItemType == type; });
}

void MatchManager::StartPulses(std::vector<Pulse>& pulses, const Cells& cells) {
    for (const Board* cell : cells) {
        const Tween tween = TweenScale(cell->m_Item->Owner(), kPulseScale, kPulseSeconds);
        pulses.push_back({cell->m_Item, tween.SetEase(Ease::InOutSine).SetLoops(kForever, Loop::Yoyo)});
    }
}

void MatchManager::StopPulses(std::vector<Pulse>& pulses) {
    for (const auto& [item, tween] : pulses) {
        if (tween.IsActive()) {
            tween.Kill();
            item->Owner()->SetScale(1);
        }
    }
    pulses.clear();
}

} // namespace plum
