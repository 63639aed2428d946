#pragma once

#include "engine/time/routine.h"
#include "map3/board/cells/solution.h"

namespace plum {

class GameMain;

/// Resolves the matches on the board, the best one in each frame, whether a swap, a fall or a shuffle made
/// it.
class MatchResolver {
public:
    explicit MatchResolver(GameMain& owner) : game(owner) {}

    /// Runs for the whole level.
    Routine FindingSolutionsRoutine();
    /// Crushes the match, and makes the special chip that its shape earns.
    void MatchSolution(const Solution& solution);
    void IncCombo();

private:
    struct Match;

    void SetCollectDelays(const Match& match) const;
    void MakeSpecialChip(const Match& match);

    GameMain& game;
};

} // namespace plum
