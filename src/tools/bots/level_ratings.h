#pragma once

#include <optional>
#include <string>
#include <vector>

namespace plum {

/// How the fair bot fares on one level.
struct LevelRating {
    /// What the checker refuses, games that froze, and boards that settled with a fault.
    std::vector<std::string> faults;
    /// As the level's text gives them.
    std::string goals;
    int moves = 0;
    int games = 0;
    int wins = 0;
    /// Over the games that were won.
    int movesLeft = 0;
    /// Over the games that were lost: the share of the goals that was still open.
    float goalsLeft = 0;
    /// Of as many games, by a bot that makes any swap that stands. Only for the live levels.
    std::optional<int> carelessWins;
};

/// Plays a level that many times in the running game, whose scene must be empty. Game n has the seed n.
LevelRating RateLevel(int level, int games);
/// The same for a level of the map engine, whose tables must be loaded. (map/map_level_rating.cpp)
LevelRating RateMapLevel(int level, int games);

/// Prints one line for each of these levels, or for all, from a game of its own: the stage levels, then the
/// map levels. False when any has a fault.
bool PrintLevelRatings(int games, std::vector<int> levels = {});

} // namespace plum
