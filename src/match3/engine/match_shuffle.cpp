// How the match manager shuffles a board on which no move is left.

#include "match3/engine/match_manager.h"

#include "match3/engine/legal_moves.h"
#include "match3/engine/mission_manager.h"

#include <algorithm>

namespace plum {

namespace {

constexpr float kShuffleHalfSeconds = 0.5f;
constexpr int kMaxShuffles = 1000;
/// In some cells every colour makes a match; the piece then keeps the last one tried.
constexpr int kMaxRepaints = 20;

void RecolorPlainPieces(const Cells& field) {
    for (Board* cell : field) {
        for (int tries = 0; cell->Holds(ItemType::Normal) && tries < kMaxRepaints; ++tries) {
            cell->Piece()->SetColorRandomOther();
            if (cell->FindMatchesAround().empty()) {
                break;
            }
        }
    }
}

void ScalePlainPieces(const Cells& field, float to, Ease ease) {
    for (const Board* cell : field) {
        if (cell->Holds(ItemType::Normal)) {
            TweenScale(cell->Piece()->Owner(), to, kShuffleHalfSeconds).SetEase(ease);
        }
    }
}

} // namespace

bool MatchManager::ShufflingCheck() const {
    return std::ranges::all_of(m_ListBoard, [](const Board* cell) { return GetCanSwitching(cell).empty(); });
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
    Level().missions->m_FailType = FailType::ShufflingOver;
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
    PlayLevelSound(LevelClip::Shuffle);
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

} // namespace plum
