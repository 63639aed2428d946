#pragma once

#include "engine/scene/component.h"
#include "match3/engine/level_view.h"

namespace plum {

/// Opens the popups that the board asks for, and passes the level's progress on to the live events.
class PopupLevelFlow : public Component, public LevelFlow, public PieceCollector {
public:
    void ShowGoalBanner(const std::vector<GoalPicture>& goals, Completion hidden) override;
    void CompleteLevel(const LevelWin& win, Completion accepted) override;
    void ShowWinAd(Completion closed) override;
    void ShowWin() override;
    void ShowOutOfMoves() override;
    void ShowFail() override;
    void CalTimePlay(bool playing) override;
    void CollectItem(const Board& cell) override;

    /// The player has quit or restarted. The board keeps running behind the pause popup, but a win or loss
    /// after this is ignored.
    bool IsAbandoned() const { return abandoned; }

private:
    void OnCreate() override;
    void OnLateUpdate() override;
    Routine OfferMoves();

    bool abandoned = false;
    bool won = false;
};

} // namespace plum
