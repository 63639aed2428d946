#pragma once

#include <vector>

namespace plum {

struct DataLevel;
struct GardenRaceData;
struct PlayerData;

/// The garden race: the player and four made-up rivals are ranked by their total time for a number of won
/// levels. The rivals use another player's level times. Its state is `gardenRaceData`, `raceCount` and
/// `nextGardenRaceTime` of the player data.
namespace GardenRaceUtility {

inline constexpr int kRacers = 5;
/// The last rank that gets a prize.
inline constexpr int kPrizeRanks = 3;

/// Unlocked, not cooling down, and a race is left today. Refills the day's races first.
bool IsAvailable();
/// True once the player has finished, at any rank.
bool IsWinRace();
bool IsLoseRace();
/// The number of levels to win.
int RaceLength();
bool HasFinished(const PlayerData& player);
float GetRemainingTimeInSeconds();
/// The racers' indices, best rank first. Ties keep their order.
std::vector<int> Standings(const GardenRaceData& race);

/// Sets a new end time, unless a race is running.
void SetTimeResetPack();
/// Adds rivals who use these level times, and starts the race.
void GenerateGardenRace(const std::vector<DataLevel>& levelTimes);

// For a won level, in this order. The first two are called when the goals are met (the first only online),
// the third when the level ends.

void AddTotalTimeUser(float timePlay);
void ApplyRaceChange();
void ApplyItem();

/// Ends the race and starts the cool-down.
void ResetGardenRaceData();
/// Ends the race like `ResetGardenRaceData`, and counts it as one of the day's races.
void UseUpRace();
void SetRaceCountInDay();

/// Clamps values from the save file to their valid ranges.
void Repair(PlayerData& player);

} // namespace GardenRaceUtility

} // namespace plum
