#pragma once

#include <optional>
#include <string>
#include <vector>

namespace plum {

/// The fair bot's results on one level.
struct LevelRating {
    /// Errors from the level checker, games that froze, and boards that settled with a fault.
    std::vector<std::string> faults;
    /// As written in the level's text.
    std::string goals;
    int moves = 0;
    int games = 0;
    int wins = 0;
    /// Over the games that were won.
    int movesLeft = 0;
    /// Over the games that were lost: the share of the goals that was still open.
    float goalsLeft = 0;
    /// The wins, in as many games, of a bot that makes any legal swap. Only for the live levels.
    std::optional<int> carelessWins;
};

/// Plays a level that many times in the running game, whose scene must be empty. Game n has the seed n.
LevelRating RateLevel(int level, int games);
/// The same for a level of the map engine, whose tables must be loaded. (map/map_level_rating.cpp)
LevelRating RateMapLevel(int level, int games);

/// Prints one line for each of these levels, or for all: the live levels, then the map levels. It creates its
/// own `Game`. Returns false if any level has a fault.
bool PrintLevelRatings(int games, std::vector<int> levels = {});

} // namespace plum
