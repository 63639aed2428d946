#pragma once

#include "match3/engine/match_manager.h"

#include <memory>

namespace plum {

class MissionManager;

/// One state of the machine that resolves a move.
///
/// `Matching` runs until the board has settled. Then, once for each move, the chain follows: time bombs, ice
/// cream, belts, chameleons, magic colours, bear jumps, bear spawns. `Mission` decides what comes next: more
/// matching, the win, the loss, or `Wait`.
class BaseStep : public LevelMember {
public:
    BaseStep();
    virtual ~BaseStep() = default;

    /// The player has moved, and the once-per-move chain has yet to run.
    static bool& isItemStep();

    /// A level starts.
    virtual void Step_Init() {}

    /// It has become the current step. It may hand over at once.
    virtual void Step_Play() {}

    /// Every frame while it is current.
    virtual void Step_Process() {}

protected:
    /// Hands over to `Mission` unless the chain is due, and says whether it did.
    bool SpecialItmeStep_Before();
    void SpecialItemStep_After();
    /// Food exits take the foods that rest on them.
    void CheckFood();
    /// Rings pull in a plain piece of their colour.
    void CheckRing();

    MatchManager& MatchMgr;
    MissionManager& MissionMgr;
};

std::unique_ptr<BaseStep> MakeStep(StepType type);

/// One pass of falling from the bottom row, then matching. The machine has no use for it.
class DropStep : public BaseStep {
public:
    void Step_Play() override;
};

} // namespace plum
