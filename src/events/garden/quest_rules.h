#pragma once

#include "core/records/event_data.h"
#include "engine/data/fields.h"

#include <optional>
#include <vector>

namespace plum {

struct GardenQuestData;
struct PlayerData;

/// The garden quest's numbers from its data file.
struct GardenQuestTable {
    static constexpr auto kResource = "data/events/garden_quest";

    /// The contestants that remain after `wins` won levels. A value that is left out does not change.
    struct Thinning {
        int wins = 0;
        /// The least and the most contestants left.
        std::vector<int> left;
        std::optional<int> shown;

        FIELDS(Thinning, wins, left, shown);
    };

    int prize = 0;
    int contestants = 0;
    int fewestWinners = 1;
    int mostWinners = 1;
    std::vector<Thinning> field;

    FIELDS(GardenQuestTable, prize, contestants, fewestWinners, mostWinners, field);
};

/// The garden quest: win seven levels in time without giving up, and share a prize with the remaining made-up
/// contestants. Its state is `gardenQuestData` and `questCount` of the player data. A loss is set by
/// `GardenQuestData::ApplyLoseQuest`.
namespace GardenQuestUtility {

inline constexpr int kLevelsToWin = GardenQuestData::kLevelsToWin;
/// The most avatars that the map shows.
inline constexpr int kShownContestants = 10;

/// Unlocked, and not cooling down.
bool IsAvailable();
bool IsWinQuest();
bool IsLoseQuest();
float GetRemainingTimeInSeconds();
/// The coins of each winner.
int PrizeShare(const GardenQuestData& quest);

/// Starts a quest, unless one is running.
void GenerateGardenQuestData();
/// Call when a level is won.
void ApplyPassQuest();
/// Sets the end time if there is none. After that time the quest is lost, unless it is won or the map has a
/// win to show.
void SetTimeResetPack();
/// Reduces the number of contestants to what remains after `wins` won levels.
void SimulateField(GardenQuestData& quest, int wins);
/// Ends the quest and starts the cool-down.
void ResetQuest();
/// Resets a quest in which only the winners remain, without paying. Used only on a player's first start.
void CheckGardenQuestShowWin();

/// Clamps values from the save file to their valid ranges.
void Repair(PlayerData& player);

} // namespace GardenQuestUtility

} // namespace plum
