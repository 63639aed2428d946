#pragma once

#include "boards/view_slot.h"
#include "core/scenes/level_engine.h"

#include <functional>
#include <vector>

namespace plum {

/// Called once, when something that takes time is done.
using Completion = std::function<void()>;

/// What the player gets for a won level.
struct LevelWin {
    int movesLeft = 0;
    int coins = 0;
    /// Map levels do not count for the live events and the rankings.
    bool countsForEvents = true;
};

/// The popups before and after a level. Both match-3 engines ask for them here.
class LevelFlow {
public:
    virtual ~LevelFlow() = default;

    /// The goal banner. Play begins once it has hidden and the board is filled.
    virtual void ShowGoalBanner(const std::vector<GoalPicture>& /*goals*/, Completion hidden) { hidden(); }

    /// All goals are met. The win is saved at once, and nothing can lose it any more. Bonus time starts when
    /// `accepted` is called.
    virtual void CompleteLevel(const LevelWin& /*win*/, Completion accepted) { accepted(); }

    /// May show an interstitial ad between bonus time and the win popup.
    virtual void ShowWinAd(Completion closed) { closed(); }

    /// Shows the piggy bank if the win has brought it gems, then the win popup.
    virtual void ShowWin() {}

    /// The moves ran out or a time bomb went off. `MissionManager::AD_MoveAddCnt` continues the level.
    virtual void ShowOutOfMoves() {}

    virtual void ShowFail() {}

    /// Starts or stops counting the time spent in levels.
    virtual void CalTimePlay(bool /*playing*/) {}
};

inline LevelFlow& TheFlow() {
    return CurrentView<LevelFlow>();
}

} // namespace plum
