#include "match3/stage/stage_data.h"

#include "core/util/data_manager.h"
#include "engine/base/lists.h"
#include "engine/game.h"
#include "match3/stage/file_manager.h"
#include "match3/stage/notation/level_text.h"
#include "match3/stage/stage_json.h"
#include "match3/stage/tile_flags.h"

#include <algorithm>

namespace plum {

namespace {

constexpr std::string_view kWorldName = "World/WorldData";
constexpr std::string_view kMysteryName = "Item/MysteryData";
constexpr std::string_view kTreeName = "Item/S_TreeData";

/// Played when no level file can be read.
constexpr std::string_view kStandInLevel = "moves 30\ngoal red 20";

struct Reduction {
    int fromLevel = 0;
    int moves = 0;
};

constexpr std::array<Reduction, 4> kReductions{{{101, 3}, {51, 7}, {10, 10}, {1, 6}}};

/// Goals whose count is the strength of all tiles of one kind.
constexpr std::array<std::pair<MissionKind, PanelType>, 5> kStrengthGoals{{
    {MissionKind::Bread, PanelType::Bread_Block},
    {MissionKind::LollyCage, PanelType::Lolly_Cage},
    {MissionKind::IceCage, PanelType::Ice_Cage},
    {MissionKind::Bottle, PanelType::Bottle_Cage},
    {MissionKind::S_Tree, PanelType::S_Tree},
}};

std::string EditorPath(std::string_view name, int set) {
    return fmt::format("{}/{}{}/{}.txt", Game::Current().Options().dataFolder, DataManager::Path_Stage,
                       static_cast<char>('A' + set), name);
}

std::string ResourcePath(std::string_view name) {
    return fmt::format("{}{}", DataManager::kStageFolder, name);
}

std::string ReadText(std::string_view name) {
    const std::string edited = JFileMgr::File_Read_String(EditorPath(name, 0));
    return edited.empty() ? resources::Text(ResourcePath(name)) : edited;
}

template <class T>
std::optional<T> ParseLogged(std::string_view name, std::string_view text) {
    std::string error;
    std::optional<T> record = text.empty() ? std::nullopt : ParseRecord<T>(text, &error);
    if (!error.empty()) {
        LogError("{}: {}", ResourcePath(name), error);
    }
    return record;
}

template <class T>
std::optional<T> Load(std::string_view name) {
    return ParseLogged<T>(name, ReadText(name));
}

template <class T>
bool Save(std::string_view name, const T& record, int set) {
    return JFileMgr::File_Create_String(EditorPath(name, set), DataManager::Serialize(record));
}

bool IsJson(std::string_view text) {
    const size_t first = text.find_first_not_of(" \t\r\n\xEF\xBB\xBF");
    return first == std::string_view::npos || text[first] == '{';
}

std::optional<Stage> ParseStage(std::string_view text, int stage, std::string& error) {
    if (IsJson(text)) {
        return text.empty() ? std::nullopt : ParseRecord<Stage>(text, &error);
    }

    try {
        // Level text gives the moves as the player sees them.
        Stage record = ParseLevel(text);
        record.limit_Move += MoveReductionOf(stage);
        return record;
    } catch (const LevelTextError& failure) {
        error = failure.what();
        return std::nullopt;
    }
}

template <class Weigh>
int SumOverLayers(const Stage& stage, PanelType type, Weigh weigh) {
    int sum = 0;
    for (int index = 0; index < kCellCount; ++index) {
        for (const PanelData& layer : stage.panels[index].listinfo) {
            sum += layer.paneltype == type ? weigh(layer, index) : 0;
        }
    }
    return sum;
}

bool KeepsJamOut(const PanelData& layer) {
    if (layer.paneltype == PanelType::Default_Empty || layer.paneltype == PanelType::Jam) {
        return true;
    }
    const TileFlags* flags = GetPanelInfo(layer.paneltype);
    return flags && !flags->PanelDestroy && !(flags->ItemExist && flags->TogetherMission);
}

/// Nothing for a goal whose count is written in the level file.
std::optional<int> CountInLayout(const Stage& stage, const MissionInfo& goal) {
    using namespace DataManager;
    switch (goal.type) {
    case MissionType::Wafer: return CheckPanelCnt(stage, PanelType::Wafer_floor);
    case MissionType::IceCream: return CheckIceCreamCnt(stage);
    case MissionType::Jam: return CheckNotJamBoard(stage);
    case MissionType::OrderS:
        if (goal.kind == MissionKind::TimeBomb) {
            return CheckItemCnt(stage, ItemType::TimeBomb);
        }
        break;
    case MissionType::OrderN:
        if (goal.kind == MissionKind::Cracker) {
            return CheckPanelCnt_NotDef(stage, PanelType::Cracker);
        }
        for (const auto& [kind, tile] : kStrengthGoals) {
            if (goal.kind == kind) {
                return CheckPanelCnt(stage, tile);
            }
        }
        break;
    default: break;
    }
    return std::nullopt;
}

WorldData GatherWorld() {
    WorldData world;
    for (int stage = DataManager::CountStages(); stage > 0; --stage) {
        if (const std::optional<Stage> record = DataManager::LoadStage(stage)) {
            world.m_DicMissionType[stage] = record->missionType;
        }
    }
    return world;
}

} // namespace

int MoveReductionOf(int level) {
    const auto row =
        std::ranges::find_if(kReductions, [level](Reduction each) { return level >= each.fromLevel; });
    return row == kReductions.end() ? 0 : row->moves;
}

namespace DataManager {

std::optional<Stage> LoadStage(int stage, int, std::string* fault) {
    const std::string name = std::to_string(stage);
    std::string error;
    std::optional<Stage> record = ParseStage(ReadText(name), stage, error);
    if (!error.empty()) {
        LogError("{}: {}", ResourcePath(name), error);
    }
    if (fault) {
        *fault = error;
    }
    return record;
}

std::string DraftPath(int stage, int set) {
    return EditorPath(std::to_string(stage), set);
}

int CountStages() {
    const auto exists = [](const std::string& name) {
        return resources::Exists(ResourcePath(name)) || JFileMgr::File_Exist(EditorPath(name, 0));
    };

    int count = 0;
    while (exists(std::to_string(count + 1))) {
        ++count;
    }
    return count;
}

Stage LoadStageOfLevel(int level) {
    if (std::optional<Stage> own = LoadStage(level)) {
        return std::move(*own);
    }

    const int count = CountStages();
    const int firstReused = count / 2 + 1;
    const int reused = count - firstReused + 1;
    for (int tries = 0; tries < reused; ++tries) {
        const int stage = firstReused + (std::abs(level - count - 1) + tries) % reused;
        if (std::optional<Stage> record = stage == level ? std::nullopt : LoadStage(stage)) {
            record->limit_Move += MoveReductionOf(level) - MoveReductionOf(stage);
            return std::move(*record);
        }
    }

    LogError("There is no record that level {} could be played with", level);
    Stage standIn = ParseLevel(kStandInLevel);
    standIn.limit_Move += MoveReductionOf(level);
    return standIn;
}

Stage LoadLevelStage(int level) {
    Stage stage = LoadStageOfLevel(level);
    CompleteGoals(stage);
    return stage;
}

void CompleteGoals(Stage& stage) {
    const int steles = SumOverLayers(stage, PanelType::Stele,
                                     [](const PanelData& layer, int index) { return layer.value == index; });
    if (steles > 0 && !Contains(stage.missionInfo, MissionType::Stele, &MissionInfo::type)) {
        stage.missionInfo.insert(stage.missionInfo.begin(), {MissionType::Stele, MissionKind::Stele, steles});
    }

    for (MissionInfo& goal : stage.missionInfo) {
        if (stage.CountsFamily(goal.type)) {
            goal.count = CountInLayout(stage, goal).value_or(goal.count);
        }
    }
}

int CheckPanelCnt(const Stage& stage, PanelType type) {
    return SumOverLayers(stage, type, [](const PanelData& layer, int) { return std::max(layer.defence, 0); });
}

int CheckPanelCnt_NotDef(const Stage& stage, PanelType type) {
    return SumOverLayers(stage, type, [](const PanelData&, int) { return 1; });
}

int CheckItemCnt(const Stage& stage, ItemType type) {
    return static_cast<int>(std::ranges::count(stage.items, type));
}

int CheckIceCreamCnt(const Stage& stage) {
    return CheckPanelCnt(stage, PanelType::IceCream_Block);
}

int CheckNotJamBoard(const Stage& stage) {
    return static_cast<int>(std::ranges::count_if(stage.panels, [](const Pannels& cell) {
        return !cell.listinfo.empty() && std::ranges::none_of(cell.listinfo, KeepsJamOut);
    }));
}

std::optional<WorldData> LoadWorld(int) {
    // No world file is shipped, so it cannot disagree with the levels. But the editor may have saved one.
    if (std::optional<WorldData> saved = Load<WorldData>(kWorldName)) {
        return saved;
    }

    std::optional<WorldData>& gathered = PerGame<std::optional<WorldData>>();
    if (!gathered) {
        gathered = GatherWorld();
    }
    return gathered;
}

std::optional<MysteryData> LoadMysteryData(int) {
    return Load<MysteryData>(kMysteryName);
}

std::optional<S_TreeData> LoadSTreeData(int) {
    const std::string text = ReadText(kTreeName);
    std::optional<S_TreeData> table = text.empty() ? std::nullopt : ParseRecord<S_TreeData>(text, nullptr);
    if (!table && !text.empty()) {
        // In English: "The file S_TreeData.txt does not exist."
        LogError("S_TreeData.txt 파일이 존재하지 않습니다.");
    }
    return table;
}

bool SaveStage(int stage, const Stage& record, int set) {
    return JFileMgr::File_Create_String(DraftPath(stage, set), FormatStageJson(record));
}

bool SaveGame(const WorldData& world, int set) {
    return Save(kWorldName, world, set);
}

bool SaveGame_Mission(int stage, MissionType type) {
    WorldData world = LoadWorld().value_or(WorldData());
    world.m_DicMissionType[stage] = type;
    return SaveGame(world, 0);
}

bool SaveMysteryData(const MysteryData& table, int set) {
    return Save(kMysteryName, table, set);
}

bool SaveSTreeData(const S_TreeData& table, int set) {
    return Save(kTreeName, table, set);
}

} // namespace DataManager

} // namespace plum
