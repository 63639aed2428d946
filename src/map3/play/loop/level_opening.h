#pragma once

#include "core/enums.h"
#include "engine/time/routine.h"

#include <array>
#include <vector>

namespace plum {

class GameMain;
struct GoalPicture;
struct MapData;

/// A level's goals as the popups show them.
std::vector<GoalPicture> GoalPicturesOf(const MapData& level);

/// The way from a built board to the first move: goal banner, music, zoom, head start and lesson.
class LevelOpening {
public:
    explicit LevelOpening(GameMain& owner) : game(owner) {}

    /// Shows the goal banner over the board. Play starts when it has gone.
    void Begin();
    /// Starts play without waiting for the banner. No popup calls it.
    void SkipTutorial();

    /// The boosters chosen for this level, by `HeadStartBoosterType`.
    std::array<int, 3> headstartBooster{};
    /// An ad was watched for three more moves.
    bool rewardMove3ByADStart = false;

private:
    void ZoomIn();
    void OnMessageStartCompleted();
    void ProcessAfterOnMessageStartCompleted();
    bool Has(HeadStartBoosterType booster) const;
    void GrantExtraMoves(int moves);
    void StartHeadStartAndLesson();
    Routine PlaceHeadStartBooster();

    GameMain& game;
};

} // namespace plum
