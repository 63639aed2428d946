#pragma once

#include "match3/engine/steps/steps.h"

namespace plum {

class JellyMon;
struct MatchShape;

/// The current step while the board moves. In every frame it lets pieces fall, looks for matches in the cells
/// that have changed, and bursts them. When no cell is busy it starts the once-per-move steps.
class MatchingStep : public BaseStep {
public:
    void Step_Process() override;

private:
    void Drop();
    /// Says whether any shape was found.
    bool CheckMatchCondition();
    /// Whether `anchor` is part of that shape. If so, `list_x` holds all cells of the shape.
    bool SpecailItemCondition(Board* anchor, const MatchShape& shape);
    void Accept(Board* anchor, const MatchShape& shape);
    void Merge(Board* anchor, LevelClip sound);
    void Feed(JellyMon* monster);
    void Settle();

    // `Drop` alternates the order of the chains.
    bool ticTok = true;
    bool ticTok2 = true;

    Cells candidates;
    Cells list_x;
    Cells list_y;
};

} // namespace plum
