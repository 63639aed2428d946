// The two tables that all map levels come from.

#include "core/tables/server_data_table.h"
#include "engine/base/lists.h"
#include "engine/base/per_game.h"
#include "engine/base/text.h"
#include "map3/board/level/level_text.h"
#include "map3/board/level/map_data.h"

#include <map>

namespace plum {

namespace {

/// Both by level id.
struct MapLevelTables {
    std::map<int, PacketGameLevelData> dicServerGameData;
    std::map<int, std::vector<PacketGameMapData>> dicArrayServerMapData;
};

const PacketGameLevelData* FindLevelRecord(int level) {
    const auto& levels = PerGame<MapLevelTables>().dicServerGameData;
    const auto found = levels.find(level);
    return found == levels.end() ? nullptr : &found->second;
}

} // namespace

void MapData::ReceiveServerGameData(const std::vector<PacketGameLevelData>& lists) {
    auto& levels = PerGame<MapLevelTables>().dicServerGameData;
    levels.clear();
    for (const PacketGameLevelData& level : lists) {
        // When an id occurs twice, the first record stays.
        levels.try_emplace(level.gid, level);
    }
}

void MapData::ReceiveServerMapData(const std::vector<PacketGameMapData>& lists) {
    auto& boards = PerGame<MapLevelTables>().dicArrayServerMapData;
    boards.clear();
    // Boards are kept only for known levels, so the level records have to be there before the
    // loop; otherwise HasLevel would reject every board.
    if (LevelCount() == 0) {
        ServerDataTable::Instance().LoadGameLevelDataFromLocalFile();
    }

    for (const PacketGameMapData& board : lists) {
        if (board.mid == 1 && HasLevel(board.gid)) {
            // Only boards with `mid` 1 get here, so a level has one board in this table. The
            // assignment replaces an earlier entry, so for a repeated id the last one stays.
            boards[board.gid] = {board};
        }
    }
}

int MapData::LevelCount() {
    return static_cast<int>(PerGame<MapLevelTables>().dicServerGameData.size());
}

bool MapData::HasLevel(int level) {
    return FindLevelRecord(level) != nullptr;
}

GoalTarget MapData::GetGoalTarget(int level) {
    const PacketGameLevelData* record = FindLevelRecord(level);
    // A missing level also reports Score, which is why IsCollectMakeSpecial tests the record
    // separately.
    return record ? static_cast<GoalTarget>(record->game_mode) : GoalTarget::Score;
}

bool MapData::IsCollectMakeSpecial(int level) {
    constexpr std::string_view kSpecialGoals[] = {"N0B", "N0H", "N0L", "N0W"};

    const PacketGameLevelData* record = FindLevelRecord(level);
    if (!record || GetGoalTarget(level) != GoalTarget::Score) {
        return false;
    }

    return std::ranges::any_of(FieldItems(record->collect_data, ','), [&](std::string_view item) {
        const std::vector<std::string_view> parts = Split(item, ':');
        // An item counts only with exactly two parts and one of the names above: "N0H:5" does,
        // "N0H" alone does not.
        return parts.size() == 2 && Contains(kSpecialGoals, parts[0]);
    });
}

MapData::MapData(int newGid) : MapData() {
    // An empty level table makes this a new level with a new board. If there are records but none
    // for this id, the level keeps the state from the default constructor.
    if (LevelCount() == 0) {
        isNewLevel = true;
        CurrentMapBoardData()->isNewMap = true;
    } else if (const PacketGameLevelData* record = FindLevelRecord(newGid)) {
        // Indexing the map adds an empty list for a level that has no boards yet, so Read always
        // gets a list.
        Read(*record, PerGame<MapLevelTables>().dicArrayServerMapData[newGid]);
    }
}

} // namespace plum
