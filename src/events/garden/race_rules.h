#pragma once

#include <vector>

namespace plum {

struct DataLevel;
struct GardenRaceData;
struct PlayerData;

/// The garden race: the player and four invented racers, who run on another player's level times, are ranked
/// by their total time over a number of won levels. These are its rules, on the player's `gardenRaceData`,
/// `raceCount` and `nextGardenRaceTime`.
namespace GardenRaceUtility {

inline constexpr int kRacers = 5;
/// The last rank that gets a prize.
inline constexpr int kPrizeRanks = 3;

/// Unlocked, not cooling down, and a race is left today. Refills the day's races first.
bool IsAvailable();
/// The player has finished; the rank says whether that is a win.
bool IsWinRace();
bool IsLoseRace();
/// The levels to win.
int RaceLength();
bool HasFinished(const PlayerData& player);
float GetRemainingTimeInSeconds();
/// The racers' indices, the best first; those of equal rank by index.
std::vector<int> Standings(const GardenRaceData& race);

/// Sets a fresh end time, unless a race is started.
void SetTimeResetPack();
/// Fills the race with rivals who run on these times, and starts it.
void GenerateGardenRace(const std::vector<DataLevel>& levelTimes);

// A won level, in the order of the calls: when its goals are met (the first only online), and at its end.

void AddTotalTimeUser(float timePlay);
void ApplyRaceChange();
void ApplyItem();

/// Ends the race and starts the cool-down.
void ResetGardenRaceData();
/// The same, and it counts as one of the day's races.
void UseUpRace();
void SetRaceCountInDay();

/// Brings a loaded record into range.
void Repair(PlayerData& player);

} // namespace GardenRaceUtility

} // namespace plum
