#pragma once

// The saved state of the daily quests and the live events. Their rules are in `events`.

#include "core/enums.h"
#include "core/records/user.h"

#include <memory>
#include <string>
#include <vector>

namespace plum {

class Quest;

struct QuestData {
    /// When the day's list was built, in UTC.
    std::string currentDateTime;
    bool unboxProgress1 = false;
    bool unboxProgress2 = false;
    bool unboxProgress3 = false;
    /// Each quest as JSON text; `types` has the name of its definition at the same index.
    std::vector<std::string> data;
    std::vector<std::string> types;
    std::vector<int> groupIndices;
    std::vector<int> poolIndices;

    FIELDS(QuestData, currentDateTime, unboxProgress1, unboxProgress2, unboxProgress3, data, types,
           groupIndices, poolIndices);

    /// The quest objects. Not saved: see `CoreHooks::recordLoaded` and `recordSaving`.
    std::vector<std::shared_ptr<Quest>> allQuest;
};

struct PlayerCollectorData {
    ColorType colorType = ColorType::RED;
    ItemType itemType = ItemType::Normal;
    int itemCount = 0;
    /// Collected in the level being played, and lost with it.
    int itemCountTmp = 0;
    /// The counts already shown by the popup's bar, and by the home screen's reward popup.
    int claimedItemCount = 0;
    int claimedItemCountTemp = 0;
    int claimedPackIndex = -1;
    std::vector<int> claimedPacks;
    bool sliderCanMove = false;
    /// UTC.
    std::string collectorExpiredTime;
    bool isIntroduce = false;

    FIELDS(PlayerCollectorData, colorType, itemType, itemCount, itemCountTmp, claimedItemCount,
           claimedItemCountTemp, claimedPackIndex, claimedPacks, sliderCanMove, collectorExpiredTime,
           isIntroduce);
};

struct PlayerSeasonPassData {
    /// Tier numbers, from 1.
    std::vector<int> claimedFreePack;
    std::vector<int> claimedActivePack;
    bool sliderCanMove = false;
    int claimedPackIndex = -1;
    int itemCount = 0;
    /// The counts already shown by the popup, and by the home screen's reward popup.
    int claimedItemCount = 0;
    int claimedItemCountTemp = 0;
    int itemCountTemp = 0;
    /// The pass has been bought this season.
    bool seasonPassActive = false;
    bool isIntroduce = false;

    FIELDS(PlayerSeasonPassData, claimedFreePack, claimedActivePack, sliderCanMove, claimedPackIndex,
           itemCount, claimedItemCount, claimedItemCountTemp, itemCountTemp, seasonPassActive, isIntroduce);
};

/// Times are local. The first three lists are parallel; index 0 is the player.
struct GardenRaceData {
    std::vector<float> total_time;
    std::vector<int> userRank;
    std::vector<User> infUser;
    /// A ranking waits to be shown on the map.
    bool raceCanChange = false;
    bool isStartedRace = false;
    bool isIntroduced = false;
    int levelRace = 0;
    /// Races left today.
    int raceInDay = 0;
    std::string nextActiveGardenRace;

    FIELDS(GardenRaceData, total_time, userRank, infUser, raceCanChange, isStartedRace, isIntroduced,
           levelRace, raceInDay, nextActiveGardenRace);
};

/// Times are local.
struct GardenQuestData {
    static constexpr int kLevelsToWin = 7;

    /// A level was given up, or the time has run out: a started quest is lost, unless it is already won.
    void ApplyLoseQuest();

    /// The end of the running quest, and the earliest start of the next.
    std::string nextGardenQuestTime;
    std::string nextActiveGardenQuest;
    /// A win or a loss waits to be shown on the map.
    bool questCanChange = false;
    bool isStartedQuest = false;
    bool isLoseQuest = false;
    bool isIntroduced = false;
    /// How many players will win, how many of the hundred are still in, and how many the map shows.
    int setPlayerWinCount = 0;
    int countPlayerFake = 0;
    int countPlayerReal = 0;
    int questInDay = 0;
    /// The winners, the player first.
    std::vector<User> infUser;

    FIELDS(GardenQuestData, nextGardenQuestTime, nextActiveGardenQuest, questCanChange, isStartedQuest,
           isLoseQuest, isIntroduced, setPlayerWinCount, countPlayerFake, countPlayerReal, questInDay,
           infUser);
};

} // namespace plum
