#pragma once

#include "services/player_accounts.h"

/// The invented players who make races and rankings playable without a server. `data/rivals` describes them;
/// they have random streams of their own, and so change no outcome in the game.
namespace plum::Rivals {

/// The moves that a level allows.
using MovesOfLevel = std::function<int(int level)>;

/// Changes when the board starts afresh; for one that never does it is 0.
int CurrentRound(const std::string& board);
/// Unranked, and the same throughout a round.
std::vector<LeaderboardEntry> On(const std::string& board);
/// One rival's list of level and time, after the entry for level 0 that every profile begins with.
Json LevelTimes(int firstLevel, int lastLevel, const MovesOfLevel& movesOf);

} // namespace plum::Rivals
