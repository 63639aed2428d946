#pragma once

#include "engine/data/fields.h"

#include <optional>
#include <vector>

namespace plum {

struct GardenQuestData;
struct PlayerData;

/// The designer's numbers of the garden quest.
struct GardenQuestTable {
    static constexpr auto kResource = "data/events/garden_quest";

    /// What becomes of the field when that many levels have been won; what is left out stays as it is.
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

/// The garden quest: win seven levels in time without giving one up, and share a prize with the few invented
/// contestants who are still in. These are its rules, on the player's `gardenQuestData` and `questCount`; a
/// loss is the record's own `ApplyLoseQuest`.
namespace GardenQuestUtility {

inline constexpr int kLevelsToWin = 7;
/// The most avatars that the map shows.
inline constexpr int kShownContestants = 10;

/// Unlocked, and not cooling down.
bool IsAvailable();
bool IsWinQuest();
bool IsLoseQuest();
float GetRemainingTimeInSeconds();
/// The coins of each winner.
int PrizeShare(const GardenQuestData& quest);

/// Starts a quest, unless one is started.
void GenerateGardenQuestData();
/// A level has been won.
void ApplyPassQuest();
/// Sets the end time if there is none. Past it the quest is lost, unless it is won or a change is pending.
void SetTimeResetPack();
/// Thins the field out for the levels won so far.
void SimulateField(GardenQuestData& quest, int wins);
/// Ends the quest and starts the cool-down.
void ResetQuest();
/// Clears a quest whose field has shrunk to its winners, without a prize: only for a player's first start.
void CheckGardenQuestShowWin();

/// Brings a loaded record into range.
void Repair(PlayerData& player);

} // namespace GardenQuestUtility

} // namespace plum
