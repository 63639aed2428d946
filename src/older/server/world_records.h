#pragma once

// The records of an older world of themes, chapters, episodes and levels. Nothing creates or loads them.
// Pointers between records do not own.

#include "core/util/data_manager.h"
#include "match3/stage/stage_record.h"

#include <optional>
#include <string>
#include <vector>

namespace plum::Older {

struct ThemeData {
    int imsi = 0;

    FIELDS(ThemeData, imsi);
};

using ChapterSD = ThemeData;

/// Has save data in the encrypted preferences, which it reads on first use.
template <class SaveRecord>
class SaveDataHolder {
public:
    /// A new record when none is stored. Assigning to it replaces the save data.
    SaveRecord& m_SD() {
        if (!_sd) {
            _sd = DataManager::LoadFromPlayerPrefs<SaveRecord>(sd_Key).value_or(SaveRecord());
        }
        return *_sd;
    }

    void SaveData() { DataManager::SaveToPlayerPrefs(sd_Key, m_SD()); }

    std::string sd_Key;

private:
    std::optional<SaveRecord> _sd;
};

struct Theme : SaveDataHolder<ThemeData> {
    std::vector<MissionType> listMissionType;
};

struct Chapter : SaveDataHolder<ChapterSD> {
    std::vector<Stage> m_ListStage;
};

NAMED_ENUM(LEVEL_TYPE, RED = 0, YELLOW = 1, GREEN = 2, BLUE = 3, PURPLE = 4, ORANGE = 5, PENGUIN = 6,
           PURPLE2 = 7, YETI = 8, CAKE = 9, CHAMELEON = 10);

/// How one kind of blocker is spawned.
struct ImpressionInfo {
    bool enable = false;
    int interval = 0;
    int maxCount = 0;
    int minCount = 0;
    int spawnCount = 0;
};

struct Level {
    struct Record {
        bool Cleared = false;
        int Grade = 0;
        int Score = 0;
        int StraightFailCount = 0;
    };

    // Its place in the world, and the player's progress
    std::string key;
    LEVEL_TYPE Type = LEVEL_TYPE::RED;
    Theme* theme = nullptr;
    Level* Next = nullptr;
    bool Opened = false;
    int episodeIdx = 0, GlobalIndex = 0, Index = 0, StraightFailCount = 0;

    // Limits and goals
    float givenTime = 0;
    int allowedMoves = 0, defaultFallBackTime = 0, icecreamCone = 0, icePop = 0, numberOfChameleon = 0,
        numberOfPenguin = 0, numberOfPie = 0, pieceColorForLavaCake = 0, pieceNumberForLavaCake = 0;
    std::vector<int> fallBackTime, numToGet, scoreToReach, specialJewels, treasureGoal;
    bool isClearBlockerGame = false, isClearCageGame = false, isClearCakeGame = false,
         isClearChameleonGame = false, isClearChocolateGame = false, isClearIcingGame = false,
         isClearMysteryGame = false, isClearPieGame = false, isClearShadedGame = false,
         isClearSnowGame = false, isClearTimeBombGame = false, isGetTypesGame = false, isMaxMovesGame = false,
         isPenguinGame = false, isSpecialPieceGame = false, isTimerGame = false, isTreasureGame = false,
         isYetiGame = false;
    bool chocolateEndsGame = false, chocolateRequiredWin = false, scoreEndsGame = false,
         scoreRequiredWin = false, shadesEndsGame = false, shadesRequiredWin = false,
         treasureEndsGame = false, treasureRequiredWin = false, typesEndsGame = false,
         typesRequiredWin = false;

    // The layout, and what it holds
    std::vector<int> blockers, colors, panels, pieces, portalIndices, portalTypes, shaded, strengths,
        treasures;
    std::vector<std::string> panelInfos;
    std::vector<bool> startPieces;
    int CageCount = 0, CakeCount = 0, ChameleonCount = 0, IcingCount = 0, MysteryCount = 0, ShadeCount = 0,
        SnowCount = 0, SnowmanCount = 0, SpiralSnowCount = 0, TimeBombCount = 0;

    // What falls in during play
    std::vector<ImpressionInfo> blockerInfos;
    bool enableChameleon = false, enableMysteryPiece = false, enableSpiralSnow = false,
         enableTimeBomb = false, enableTreasure = false;
    int chanceToSpawn = 0, maxOnScreen = 0, movePerTreasure = 0, treasureSpawnCountPerMove = 0,
        maxPenguinOnScreen = 0, movePerPenguin = 0;
    int chameleonSpawnCountPerMove = 0, maxChameleonPieceCount = 0, minChameleonPieceCount = 0,
        movePerChameleon = 0;
    int mysteryPieceSpawnCountPerMove = 0, maxMysteryPieceCount = 0, minMysteryPieceCount = 0,
        movePerMysteryPiece = 0;
    int spiralSnowSpawnCountPerMove = 0, maxSpiralSnowCount = 0, minSpiralSnowCount = 0,
        movePerSpiralSnow = 0;
    int timeBombSpawnCountPerMove = 0, maxTimeBombCount = 0, minTimeBombCount = 0, movePerTimeBomb = 0;
    std::vector<int> easyProbability, normalProbability, mysteryPieceConvertProbability, penguinSpawn;
    std::vector<int> blockerSpawnColumn, chameleonSpawnColumn, defaultSpawnColumn, treasureSpawnColumn;

    // The yeti
    int attackPerMove = 0, maxYetiAttackCount = 0, minYetiAttackCount = 0, maxYetiBallPieceCount = 0,
        minYetiBallPieceCount = 0, yetiBallDropProbability = 0, yetiHealth = 0;
    std::vector<int> attackConvertProbability, yetiBallSpawnColumn;
};

/// The player's progress in an episode or a theme.
struct RewardRecord {
    bool GainedReward = false;
    bool IsOpened = false;
};

struct Episode {
    using Record = RewardRecord;

    std::string count;
    int Index = 0;
    std::string key;
    std::vector<Level> levels;
    int requireStarCount = 0;
    int rewardCoin = 0;
};

/// A theme of the world map, with the player's progress.
struct Theme1 {
    using Record = RewardRecord;

    bool Cleared = false;
    int ClearedLevelCount = 0;
    int Index = 0;
    int LevelCount = 0;
    Theme* Next = nullptr;
    int StarCount = 0;
    int TotalScore = 0;

    int baseIndex = 0;
    std::vector<Episode> episodes;
    std::string id;
    bool isHardcore = false;
    std::string key;
    std::vector<Level> levels;
    std::string name;
    int requireCoinCount = 0;
    int requireStarCount = 0;
    int rewardCoin = 0;
};

} // namespace plum::Older
