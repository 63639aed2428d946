#pragma once

#include "services/player_accounts.h"

/// The invented players who make races and rankings playable without a server. `data/rivals` describes them;
/// they use their own random numbers, so they do not affect a seeded game.
namespace plum::Rivals {

/// The moves that a level allows.
using MovesOfLevel = std::function<int(int level)>;

/// Increases each time the leaderboard is reset; always 0 for one that never is.
int CurrentRound(const std::string& board);
/// The rivals on a leaderboard, without ranks. They stay the same throughout a round.
std::vector<LeaderboardEntry> On(const std::string& board);
/// One rival's time for each level. Like every profile, the list begins with an entry for level 0.
Json LevelTimes(int firstLevel, int lastLevel, const MovesOfLevel& movesOf);

} // namespace plum::Rivals
