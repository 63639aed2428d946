/*
 * Supplies the helpers that steps share, the small states around the once-per-move chain, and the
 * factory that builds a step for each type. Control moves by `SetStep`: `Mission` judges the
 * settled board and picks matching, the win or waiting, while shuffling, clearing and failing only
 * pass the matter on as a match state. The flag `isItemStep` links the ends of the chain:
 * `Mission` clears it, and the first chain step goes straight back to `Mission` while it is clear.
 */
#include "match3/engine/steps/steps.h"

#include "match3/engine/mission_manager.h"
#include "match3/engine/steps/chain_steps.h"
#include "match3/engine/steps/matching_step.h"
#include "match3/pieces/tiles/panel_kinds.h"

#include <algorithm>

namespace plum {

namespace {

/// Waits for the player. It shuffles when no move exists, and shows a hint after a while.
class WaitStep : public BaseStep {
public:
    // The focus is shown once per level, though this step is entered many times.
    void Step_Init() override { focuscheck = true; }

    void Step_Play() override {
        hinttime = 0;
        // No shuffle behind the out-of-moves popup. This step is entered again when moves have been bought.
        if (MissionMgr.IsLost()) {
            return;
        }

        if (MatchMgr.ShufflingCheck()) {
            MatchMgr.SetStep(StepType::Shuffling);
        }
        // Reading the flag clears it. An entry that returned early for a lost level leaves it set.
        if (std::exchange(focuscheck, false)) {
            MatchMgr.hints.FocusShow();
        }
    }

    void Step_Process() override {
        // The hint clock stands still here; it is not set back.
        if (MatchMgr.hints.IsFocusShown() || MissionMgr.IsLost()) {
            return;
        }

        hinttime += GameClock().DeltaTime();
        if (hinttime > kHintSeconds) {
            // Restarts even in a tutorial, where no hint is offered, so the next chance comes
            // after another 5 seconds.
            hinttime = 0;
            if (!TheTutorial().InTutorial()) {
                MatchMgr.hints.HintOffer();
            }
        }
    }

private:
    static constexpr float kHintSeconds = 5;

    bool focuscheck = true;
    float hinttime = 0;
};

/// Decides whether the level goes on, is won or is lost. Goals met with the last move win.
class MissionStep : public BaseStep {
public:
    void Step_Play() override {
        // From here on the move's chain counts as done. If matching runs again, the board settles
        // into `TimeBomb`, which returns here without repeating the chain.
        MatchMgr.isItemStep = false;
        Judge();
    }

    void Step_Process() override {
        if (isUndecided) {
            Judge();
        }
    }

private:
    void Judge() {
        // Cleared on each try, so `Step_Process` does not judge again while the fail animation
        // runs.
        isUndecided = false;

        // The order matters: unfinished matching may still meet a goal, so it comes before any
        // verdict, and the win is tested before the loss.
        if (MatchMgr.IsMatchingDue()) {
            MatchMgr.SetStep(StepType::Matching);
        } else if (MissionMgr.CheckMissionClear()) {
            MatchMgr.SetStep(StepType::Clear);
            HideArrows();
        } else if (MissionMgr.IsLost() || !MissionMgr.CheckMissionFail()) {
            // A level that is already lost also goes to `Wait`, which stays idle behind the popup,
            // so the fail animation is not played twice.
            MatchMgr.SetStep(StepType::Wait);
        } else if (MatchMgr.placer.IsPlacingPieces()) {
            // `Step_Process` then judges every frame until the placing has ended or another
            // outcome applies.
            isUndecided = true;
        } else {
            MissionMgr.MissionFailAnimation([this] { OfferMoreMoves(); });
        }
    }

    static void HideArrows() {
        for (int arrow = 0; arrow < LevelHud::kArrowCount; ++arrow) {
            TheHud().ShowArrow(arrow, false);
        }
    }

    void OfferMoreMoves() {
        // This runs when the fail animation ends, and another step may be current by then; that
        // one is left alone.
        if (MatchMgr.m_StepType == StepType::Mission) {
            MatchMgr.SetStep(StepType::Wait);
        }
        TheFlow().ShowOutOfMoves();
        HideArrows();
    }

    /// The level would be lost, but a piece that is being placed may still meet the last goal.
    bool isUndecided = false;
};

class ShufflingStep : public BaseStep {
public:
    void Step_Play() override { MatchMgr.SetMatchState(MatchState::Shuffling); }
};

/// Bonus time comes back here whenever the board has settled.
class ClearStep : public BaseStep {
public:
    void Step_Play() override {
        // Later visits find another match state and do nothing, so bonus time is not started
        // twice.
        if (MatchMgr.m_MatchState == MatchState::Playing) {
            MatchMgr.SetMatchState(MatchState::BonusTime);
        }
    }
};

class FailStep : public BaseStep {
public:
    void Step_Play() override { MatchMgr.SetMatchState(MatchState::GameFail); }
};

// Accepts null, which lets `CheckRing` pass in a side that has no cell.
bool HoldsRestingPiece(const Board* cell) {
    return cell && cell->Piece() && !cell->IsPieceBursting() && !cell->IsPieceMoving();
}

} // namespace

// The references are bound for the life of the step, so the level needs its match and mission
// managers before any step is made.
BaseStep::BaseStep() : MatchMgr(*Level().match), MissionMgr(*Level().missions) {}

bool BaseStep::SpecialItmeStep_Before() {
    if (MatchMgr.isItemStep) {
        return false;
    }
    MatchMgr.SetStep(StepType::Mission);
    return true;
}

void BaseStep::SpecialItemStep_After() {
    MatchMgr.SetStep(StepType::Mission);
}

void BaseStep::CheckFood() {
    for (FoodArvPanel* exit : Board::Lists().m_ListFoodArvPanel) {
        Board* cell = exit->m_Board;
        if (HoldsRestingPiece(cell) && IsFood(cell->Piece()->m_ItemType)) {
            // Only food at rest is taken; a piece still falling is caught in a later frame.
            exit->ArvAnim();
            cell->Take();
        }
    }
}

void BaseStep::CheckRing() {
    std::vector<RingPanel*>& rings = Board::Lists().m_ListRingPanel;
    // Backwards, because the callback below erases the ring from this same list. In a list of
    // three, erasing index 2 leaves 1 and 0 in place.
    for (int index = static_cast<int>(rings.size()) - 1; index >= 0; --index) {
        RingPanel* ring = rings[index];
        Board* cell = ring->m_Board;

        // The first direction in the cell's own order wins when several sides hold a matching
        // piece.
        const auto side = std::ranges::find_if(cell->PossibleDrop_Dirs, [cell, ring](DROP_DIR candidate) {
            const Board* source = cell->At(candidate);
            return HoldsRestingPiece(source) && source->Holds(ItemType::Normal) &&
                   source->Piece()->m_Color == ring->m_Color;
        });
        if (side != cell->PossibleDrop_Dirs.end()) {
            // Must precede `Drop`, so that the piece is pulled from the side that was just found.
            cell->SetDrop_Dir(*side);
            ring->Brust(cell->Drop(), [&rings, ring, cell](bool, Panel*) {
                cell->m_IsRingBoard = false;
                std::erase(rings, ring);
            });
        }
    }
}

void DropStep::Step_Play() {
    for (int x = 0; x < MatchDefine::MaxX; ++x) {
        MatchMgr.GetBoard(x, MatchDefine::MaxY - 1)->GravityDropItemRow();
    }
    MatchMgr.SetStep(StepType::Matching);
}

std::unique_ptr<BaseStep> MakeStep(StepType type) {
    switch (type) {
    case StepType::Wait: return std::make_unique<WaitStep>();
    case StepType::Shuffling: return std::make_unique<ShufflingStep>();
    case StepType::Matching: return std::make_unique<MatchingStep>();
    case StepType::TimeBomb: return std::make_unique<TimeBombStep>();
    case StepType::IceCream: return std::make_unique<IceCreamStep>();
    case StepType::ConveyerBelt: return std::make_unique<ConveyerBeltStep>();
    case StepType::Chameleon: return std::make_unique<ChameleonStep>();
    case StepType::MagicColor: return std::make_unique<MagicColorStep>();
    case StepType::BearJump: return std::make_unique<BearJumpStep>();
    case StepType::BearSpawn: return std::make_unique<BearSpawnStep>();
    case StepType::Mission: return std::make_unique<MissionStep>();
    case StepType::Clear: return std::make_unique<ClearStep>();
    case StepType::Fail: return std::make_unique<FailStep>();
    }
    // A type without a case gets a step that does nothing and never switches by itself, so each
    // new type needs its case above.
    return std::make_unique<BaseStep>();
}

} // namespace plum
