#pragma once

// Where the player goes when a won level has been paid.

namespace plum {

struct PlayerData;

/// True if the home screen has something to show: a new booster, an event's introduction, or an event's
/// result.
bool CheckReturnHome();
/// Goes home if `CheckReturnHome` is true. Otherwise offers the next level without leaving the scene.
void LoadHomeDesignScene();

/// Reports milestone levels, such as every fiftieth, to analytics.
void LogLevelMilestones(PlayerData& player);

} // namespace plum
