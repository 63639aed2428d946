#pragma once

#include "engine/time/routine.h"

namespace plum {

class Board;
class MatchManager;

/// Bonus time, which follows a win. Each move that is left turns a plain piece into a bonus piece. Then all
/// special pieces fire, one after another, and the level ends.
class BonusRound {
public:
    explicit BonusRound(MatchManager& owner) : match(owner) {}

    void BonusTime();
    /// The skip button: ends the level at once.
    void StopBonusTime();

private:
    Routine Co_BonusTime();
    Routine PulseAllPieces();
    Routine CreateBonusItem(Board* cell, bool truckBonus);
    Routine Co_AllBrustSpecialPiece();

    MatchManager& match;
    RoutineHandle StartBonusTime;
};

} // namespace plum
