#pragma once

// Where the player goes when a won level has been paid.

namespace plum {

struct PlayerData;

/// Something waits on the home screen: a new booster, an event to introduce, or the result of one.
bool CheckReturnHome();
/// Leads home if so, and else offers the next level where the player is.
void LoadHomeDesignScene();

/// Tells analytics of the round levels that the player has reached.
void LogLevelMilestones(PlayerData& player);

} // namespace plum
