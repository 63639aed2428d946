/*
 * Turns the text fields of a level's table record into goals, boards and mode settings, and writes
 * goals and settings back in the same key:value form. Construction from records goes through Read,
 * which takes the plain numbers and goals first, then builds the boards, and finally reads the
 * mode items, because those depend on the goal mode and the number of boards. Goals keep their
 * table token as text, and its kind is looked up in a name table on request. The level being
 * played is a single record that SetMain overwrites in place.
 */
#include "map3/board/level/map_data.h"

#include "core/tables/table_records.h"
#include "engine/base/lists.h"
#include "engine/base/log.h"
#include "engine/base/per_game.h"
#include "engine/base/text.h"
#include "map3/board/level/level_text.h"

namespace plum {

namespace {

struct CurrentMapLevel {
    MapData record;
};

/// A goal's name, which may also be written with "<separator><number>" after it for the numbers of a range.
struct GoalName {
    // With the default range of 1 to 0 the loop in Matches never runs, so such an entry matches
    // its bare name alone.
    std::string_view name;
    CollectBlockType kind;
    std::string_view separator = "";
    int firstNumber = 1;
    int lastNumber = 0;

    // The bare name matches even when there is a range: "O2", "O2.1" and "O2.3" fit the Crunky
    // entry, "O2.4" does not. The prefix test spares formatting a string for names that cannot
    // fit.
    bool Matches(std::string_view text) const {
        for (int number = firstNumber; number <= lastNumber; ++number) {
            if (text.starts_with(name) && text == fmt::format("{}{}{}", name, separator, number)) {
                return true;
            }
        }
        return text == name;
    }
};

// Matching compares whole texts, so "O8.1" cannot be taken by the "O8" entry, nor "O11" by "O1". A
// new entry must not produce a text that an earlier one accepts, since the first match wins.
constexpr GoalName kGoalNames[] = {
    {"N1", CollectBlockType::NormalRed},
    {"N2", CollectBlockType::NormalOrange},
    {"N3", CollectBlockType::NormalYellow},
    {"N4", CollectBlockType::NormalGreen},
    {"N5", CollectBlockType::NormalBlue},
    {"N6", CollectBlockType::NormalPurple},
    {"N0B", CollectBlockType::MakeSimpleBomb},
    {"N0D", CollectBlockType::BringDown},
    {"N0H", CollectBlockType::MakeHBomb},
    {"N0L", CollectBlockType::MakeCandyChip},
    {"N0O", CollectBlockType::OreoCracker},
    {"N0P", CollectBlockType::PocketCandy},
    {"N0R", CollectBlockType::Chameleon},
    {"N0V", CollectBlockType::MakeVBomb},
    {"N0W", CollectBlockType::MakeRainbowChip},
    {"B", CollectBlockType::RockCandy, "", 1, 2},
    {"J", CollectBlockType::Jelly},
    {"RB", CollectBlockType::RescueGingerMan},
    {"O1", CollectBlockType::ChocolateJail},
    {"O2", CollectBlockType::Crunky, ".", 1, 3},
    {"O4", CollectBlockType::Crow},
    {"O5", CollectBlockType::RescueFriend},
    {"O6", CollectBlockType::PastryBag},
    {"O7", CollectBlockType::MagicalCrow},
    {"O8", CollectBlockType::DiggingCandy},
    {"O8.1", CollectBlockType::DiggingTreasure_G1},
    {"O8.2", CollectBlockType::DiggingTreasure_G2},
    {"O8.3", CollectBlockType::DiggingTreasure_G3},
    {"O11", CollectBlockType::CarbonatedDrink, ".", 1, 6},
    {"O13", CollectBlockType::NumberChocolate, ".", 0, 6},
};

// Reader and writer both ask this, so the modes that accept KeepShow and Prob are also those that
// write them.
bool BringsPiecesDown(GoalTarget target) {
    return target == GoalTarget::BringDown || target == GoalTarget::CollectCracker;
}

/// What follows the key and one more character; nothing for an item of another key.
std::optional<std::string_view> ValueOfKey(std::string_view item, std::string_view key) {
    if (!item.starts_with(key)) {
        return std::nullopt;
    }
    // "KeepShow:3" gives "3". The limit matters for a bare "KeepShow": starting at 9 in a text of
    // 8 characters would make substr throw, while 8 gives an empty value. The result is a view
    // into the item's own text.
    return item.substr(std::min(item.size(), key.size() + 1));
}

} // namespace

CollectBlockType MapDataCollectBlock::GetCollectBlockType() const {
    for (const GoalName& goal : kGoalNames) {
        if (goal.Matches(blockType)) {
            return goal.kind;
        }
    }
    return CollectBlockType::Null;
}

std::string MapDataCollectBlock::GetJsonFormat() const {
    return blockType.empty() || count == 0 ? "" : fmt::format("{}:{}", blockType, count);
}

MapData& MapData::Main() {
    return PerGame<CurrentMapLevel>().record;
}

// The record is replaced by assignment, so a reference from Main() then shows the new level, but
// references to the old record's boards or goals no longer hold.
void MapData::SetMain(MapData record) {
    Main() = std::move(record);
}

MapData::MapData() {
    Reset();
}

MapData::MapData(const PacketGameLevelData& level, const std::vector<PacketGameMapData>& boards) {
    Read(level, boards);
}

void MapData::Reset() {
    reducingMoveCount = 0;
    target = GoalTarget::Score;
    moveCount = orgMoveCount = kDefaultMoves;
    dropBringDownProb = kDefaultBringDownWeights;
    collectBlocks = {};
    listBoardData = {std::make_shared<MapBoardData>()};
    currentBoardDataIndex = 0;
    currentLineDataIndex = 0;
}

// Never returns an empty list's element: a missing board is added first and marked as new. The
// reference points into the vector, so copy the pointer before anything changes listBoardData.
const std::shared_ptr<MapBoardData>& MapData::CurrentMapBoardData() {
    if (listBoardData.empty()) {
        listBoardData.push_back(std::make_shared<MapBoardData>());
        listBoardData.back()->isNewMap = true;
    }
    return listBoardData[HasIndex(listBoardData, currentBoardDataIndex) ? currentBoardDataIndex : 0];
}

int MapData::GetRescueGingerManCount() const {
    const MapDataCollectBlock* goal = FindBy(collectBlocks, "RB", &MapDataCollectBlock::blockType);
    return goal ? goal->count : 0;
}

// Unused goal slots are skipped, so no stray commas appear: two goals give "N1:20,O2.1:5".
std::string MapData::GetCollectJsonFormat() const {
    std::vector<std::string> items;
    for (const MapDataCollectBlock& goal : collectBlocks) {
        if (!goal.blockType.empty() && goal.count > 0) {
            items.push_back(goal.GetJsonFormat());
        }
    }
    return fmt::format("{}", fmt::join(items, ","));
}

// The keys must stay those of ReadModeParameter. A bring-down level with default values gives
// "KeepShow:3,Prob:33/33/34".
std::string MapData::GetParamJsonFormat() const {
    std::string text = reducingMoveCount > 0 ? fmt::format("ReducingMoveCount:{},", reducingMoveCount) : "";

    if (BringsPiecesDown(target)) {
        text += fmt::format("KeepShow:{},Prob:{}", keepShowBringDownObjectCount,
                            fmt::join(dropBringDownProb, "/"));
    } else if (target == GoalTarget::RescueVS) {
        text += fmt::format("ThrowProb:{}", fmt::join(bossThrowObsProbs, "/"));
    } else if (target == GoalTarget::Digging) {
        text += fmt::format("Direction:{}", diggingScrollDirection);
    }
    return text;
}

// gid is set first because the fault reports below name it.
void MapData::Read(const PacketGameLevelData& level, const std::vector<PacketGameMapData>& boards) {
    gid = level.gid;
    target = static_cast<GoalTarget>(level.game_mode);
    moveCount = orgMoveCount = level.move_count;
    ReadGoals(level.collect_data);

    listBoardData.clear();
    for (const PacketGameMapData& board : boards) {
        listBoardData.push_back(std::make_shared<MapBoardData>(board));
    }
    if (boards.empty()) {
        LogError("Map level {}: the map table has no board for it", gid);
        CurrentMapBoardData();
    }

    // Has to follow both the goal mode and the boards: ReadModeParameter ignores keys that do not
    // suit target, and checks the direction against SubMapCount().
    for (const std::string_view item : FieldItems(level.map_mode, ',')) {
        ReadModeParameter(item);
    }
}

void MapData::ReadGoals(std::string_view field) {
    const std::vector<std::string_view> items = FieldItems(field, ',');
    for (size_t index = 0; index < items.size(); ++index) {
        if (index == MaxCollect) {
            ReportLevelFault(gid, "there are more than four goals, beginning with", items[index]);
            return;
        }

        // An item without exactly one colon leaves its slot empty, and later goals do not move up:
        // "N1:20,N2,N3:5" fills slots 0 and 2. The name itself is not checked here; an unknown one
        // yields Null from GetCollectBlockType.
        const std::vector<std::string_view> parts = Split(items[index], ':');
        if (parts.size() == 2) {
            collectBlocks[index] = {std::string(parts[0]), LenientNumber(parts[1])};
        }
    }
}

void MapData::ReadModeParameter(std::string_view item) {
    constexpr int kDigDirections = 4;

    if (const auto moves = ValueOfKey(item, "ReducingMoveCount")) {
        reducingMoveCount = LenientNumber(*moves);
    }

    if (const auto count = ValueOfKey(item, "KeepShow"); count && BringsPiecesDown(target)) {
        keepShowBringDownObjectCount = LenientNumber(*count);
    }

    // "ThrowProb" does not begin with "Prob", so the prefix test keeps the two weight lists apart.
    if (const auto weights = ValueOfKey(item, "Prob"); weights && BringsPiecesDown(target)) {
        if (!ReadWeights(Split(*weights, '/'), dropBringDownProb, true)) {
            ReportLevelFault(gid, "the bring-down weights are all 0, or one is out of range", item);
        }
    }

    if (const auto weights = ValueOfKey(item, "ThrowProb"); weights && target == GoalTarget::RescueVS) {
        if (!ReadWeights(Split(*weights, '/'), bossThrowObsProbs, false)) {
            ReportLevelFault(gid, "a weight is out of range", item);
        }
    }

    if (const auto text = ValueOfKey(item, "Direction"); text && target == GoalTarget::Digging) {
        const int direction = LenientNumber(*text);
        // The dig field consists of the boards after the first, so with a single board the
        // direction is stored unchecked. With more, a value such as 5 is reported and the earlier
        // direction stays, which is 1 by default.
        if (SubMapCount() > 1 && (direction < 1 || direction > kDigDirections)) {
            ReportLevelFault(gid, "the digging direction is not 1 to 4", item);
        } else {
            diggingScrollDirection = direction;
        }
    }
}

} // namespace plum
