#pragma once

#include "boards/view_slot.h"
#include "core/scenes/level_engine.h"

#include <functional>
#include <vector>

namespace plum {

/// Called once, when something that takes time is done.
using Completion = std::function<void()>;

/// The popups before and after a level. Both match-3 engines ask for them here.
class LevelFlow {
public:
    virtual ~LevelFlow() = default;

    /// The goal banner. Play begins once it has hidden and the board is filled.
    virtual void ShowGoalBanner(const std::vector<GoalPicture>& /*goals*/, Completion hidden) { hidden(); }

    /// All goals are met; bonus time starts when this is accepted.
    virtual void ShowLevelComplete(Completion accepted) { accepted(); }

    /// The place for an interstitial, between bonus time and the win.
    virtual void ShowWinAd(Completion closed) { closed(); }

    /// The piggy bank when it is open, then the win popup.
    virtual void ShowWin(int /*bonusCoins*/) {}

    /// Lost by moves or by a time bomb. `MissionManager::AD_MoveAddCnt` lets the level go on.
    virtual void ShowOutOfMoves() {}

    virtual void ShowFail() {}

    /// Starts or stops counting the time spent in levels.
    virtual void CalTimePlay(bool /*playing*/) {}
};

inline LevelFlow& TheFlow() {
    return CurrentView<LevelFlow>();
}

} // namespace plum
