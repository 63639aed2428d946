#pragma once

#include "engine/scene/component.h"
#include "match3/engine/level_view.h"

namespace plum {

/// Answers the board's requests with the popups around a level, and passes its news on to the live events.
class PopupLevelFlow : public Component, public LevelFlow, public PieceCollector {
public:
    void ShowGoalBanner(const std::vector<GoalPicture>& goals, Completion hidden) override;
    void ShowLevelComplete(Completion accepted) override;
    void ShowWinAd(Completion closed) override;
    void ShowWin(int bonusCoins) override;
    void ShowOutOfMoves() override;
    void ShowFail() override;
    void CalTimePlay(bool playing) override;
    void CollectItem(const Board& cell) override;

private:
    void OnCreate() override;

    /// The player has quit or restarted. The board runs on behind the pause popup, and may still reach an
    /// end, which must then neither pay nor charge.
    bool abandoned = false;
};

} // namespace plum
