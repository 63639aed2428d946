#pragma once

#include "match3/engine/match_manager.h"

#include <memory>

namespace plum {

class MissionManager;

/// One state of the machine that resolves a move.
///
/// `Matching` runs until the board has settled. Then these steps run once per move: time bombs, ice cream,
/// belts, chameleons, magic colours, bear jumps, bear spawns. Last, `Mission` decides what comes next: more
/// matching, the win, the loss, or `Wait`.
class BaseStep : public LevelMember {
public:
    BaseStep();
    virtual ~BaseStep() = default;

    /// A level starts.
    virtual void Step_Init() {}

    /// Called when it becomes the current step. It may switch to another step at once.
    virtual void Step_Play() {}

    /// Every frame while it is current.
    virtual void Step_Process() {}

protected:
    /// Switches to `Mission` unless the once-per-move steps are due, and says whether it did.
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

/// One drop pass from the bottom row, then matching. The step machine does not use it.
class DropStep : public BaseStep {
public:
    void Step_Play() override;
};

} // namespace plum
