#pragma once

#include "engine/time/routine.h"

namespace plum {

class GameMain;

/// Rearranges the plain chips until there is a move and no ready match.
class Shuffler {
public:
    explicit Shuffler(GameMain& owner) : game(owner) {}

    /// Shuffles when no move is left, or in any case with `force`. The level is lost if that finds no move.
    Routine Shuffle(bool force);
    /// The booster's shuffle: always, without a banner, and never a loss.
    Routine ShuffleBooster();

    /// Automatic shuffles in this level.
    int shuffleOccurredCount = 0;

private:
    bool IsReady() const;
    bool Rearrange();

    GameMain& game;
};

} // namespace plum
