#pragma once

#include "engine/base/enum_names.h"

#include <string>
#include <string_view>

namespace plum {

/// Finds the table files. An encrypted copy in the data folder, saved from a server response, is preferred to
/// the file that ships with the game.
namespace LocalDataManager {

inline constexpr auto FILE_NAME_TABLE_SPEC_COIN = "SpecCoin.txt";
inline constexpr auto FILE_NAME_TABLE_SPEC_ITEM = "SpecItem.txt";
inline constexpr auto FILE_NAME_TABLE_OPTION = "Option.txt";
inline constexpr auto FILE_NAME_TABLE_LEVEL_DATA = "LevelData.txt";
inline constexpr auto FILE_NAME_TABLE_MAP_DATA = "MapData.txt";

/// The table's JSON text; empty when no source has it.
std::string GetFileContents(std::string_view fileName);
/// Writes an encrypted copy into the data folder.
void SaveFile(std::string_view fileName, std::string_view jsonData);
std::string RemoveFileNameExtension(std::string_view fileName);

} // namespace LocalDataManager

NAMED_ENUM(StringIndex, OCCTokenCount, OCCEnterDungeon, OCCLastDungeonOpenTime, OCCID, OCCDidAnyBoosterUse,
           OCCDidUseRetryChance, OCCIsClearOneCoinChallenge, OCCIsOpeningDungeon, OCCCurrentLevel,
           OCCDungeonOpenCount, OCCFirstGetTokenTime, OCCTokenCountSwitch, OCCLevelCountForTokenTime,
           OCCDungeonLevelFailCount, OCCDungeonLevelPlayCount, OCCClearCountPerDungeonLevel,
           OCCFailCountPerDungeonLevel, OCCMidRewardCountInDungeon, OCCMidRewardCountInEvent,
           OCCMidRewardFailedCount, AbnormalTermination, IsDecreasingLife, IsResetOneCoinChallenge,
           LastPlayedGid, LastQuestResetTime, HowManyTimesInAWeekResetQuest, LastResetQuestCountTime);

namespace LocalDataString {

/// The preference key of a play counter: its name, with "OCC_" in place of "OCC".
std::string GetString(StringIndex index);

} // namespace LocalDataString

} // namespace plum
