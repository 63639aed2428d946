#pragma once

#include "match3/engine/steps/steps.h"

namespace plum {

class JellyMon;
struct MatchShape;

/// The step that is current while the board moves. Every frame it lets pieces fall, looks for shapes among
/// the cells that have changed, bursts them, and hands over to the chain once nothing falls or bursts.
class MatchingStep : public BaseStep {
public:
    void Step_Process() override;

private:
    void Drop();
    /// Says whether any shape was found.
    bool CheckMatchCondition();
    /// Leaves all cells of the shape in `list_x` when it is there.
    bool SpecailItemCondition(Board* anchor, const MatchShape& shape);
    void Accept(Board* anchor, const MatchShape& shape);
    void Merge(Board* anchor, LevelClip sound);
    void Feed(JellyMon* monster);
    void Settle();

    // Chains take turns at being first, so that no side always wins a piece that two could take.
    bool ticTok = true;
    bool ticTok2 = true;

    Cells candidates;
    Cells list_x;
    Cells list_y;
};

} // namespace plum
