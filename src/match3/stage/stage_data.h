#pragma once

// Loads levels and the tables that belong to them, and saves the level editor's files.

#include "match3/stage/stage_record.h"

#include <map>
#include <optional>
#include <string>
#include <string_view>

namespace plum {

/// The goal family of each stage, for the dormant world map.
struct WorldData {
    std::map<int, MissionType> m_DicMissionType;

    FIELDS(WorldData, m_DicMissionType);
};

/// The number of moves that is subtracted from a level's `limit_Move` when the player starts it.
int MoveReductionOf(int level);

/// The editor keeps several sets of levels, 0 being the one that is played. Loading ignores `set`.
namespace DataManager {

/// The folder of the shipped levels, among the resources.
inline constexpr std::string_view kStageFolder = "data/Stage/";
/// The editor's folder, inside the game's data folder. A level of set 0 in it is played instead of the
/// shipped one.
inline constexpr std::string_view Path_Stage = "Assets/Data/Stage/";

/// Loads a level file, which is JSON or level text (docs/levels.md). Nothing when there is no such file. A
/// file that cannot be read is also logged, and `fault` says what is wrong with it.
std::optional<Stage> LoadStage(int stage, int set = 0, std::string* fault = nullptr);
/// The file that `SaveStage` writes.
std::string DraftPath(int stage, int set);
/// Counts the level files from 1 up to the first missing one.
int CountStages();
/// The `Stage` that a level is played with. After the last level file, the second half of the files is
/// repeated.
Stage LoadStageOfLevel(int level);
/// The same, with its goals completed.
Stage LoadLevelStage(int level);

/// Adds the goal for the layout's steles, and counts the goals that follow from the layout.
void CompleteGoals(Stage& stage);
/// The strength of all tiles of that kind.
int CheckPanelCnt(const Stage& stage, PanelType type);
/// The number of tiles of that kind.
int CheckPanelCnt_NotDef(const Stage& stage, PanelType type);
int CheckItemCnt(const Stage& stage, ItemType type);
int CheckIceCreamCnt(const Stage& stage);
/// The cells that jam has yet to cover.
int CheckNotJamBoard(const Stage& stage);

std::optional<WorldData> LoadWorld(int set = 0);
std::optional<MysteryData> LoadMysteryData(int set = 0);
std::optional<S_TreeData> LoadSTreeData(int set = 0);

// Each says whether the file was written.

/// As JSON, laid out for a person to edit.
bool SaveStage(int stage, const Stage& record, int set);
bool SaveGame(const WorldData& world, int set);
bool SaveGame_Mission(int stage, MissionType type);
bool SaveMysteryData(const MysteryData& table, int set);
bool SaveSTreeData(const S_TreeData& table, int set);

} // namespace DataManager

} // namespace plum
