/*
 * Takes the game's tables from a server response or from local files and offers them as maps,
 * option fields and events. `SetTable` installs what the response holds and marks it in
 * `listLoadedTable`. `LoadTableFromLocalFile` then reads the tables that have no mark, writes the
 * answered coins, options and items to their files, and drops the response. Levels and boards are
 * not kept as maps but passed on through two events. The language texts have a map of their own,
 * outside this loading and marking.
 */
#include "core/tables/server_data_table.h"

#include "core/tables/local_data.h"
#include "core/util/data_manager.h"
#include "engine/base/text.h"
#include "engine/graphics/label.h"

namespace plum {

using namespace LocalDataManager;

namespace {

// The level file may hold a bare array or this wrapped form, an object with the array under
// `game`.
struct WrappedLevels {
    std::vector<PacketGameLevelData> game;

    FIELDS(WrappedLevels, game);
};

struct WrappedBoards {
    std::vector<PacketGameMapData> map;

    FIELDS(WrappedBoards, map);
};

/// Empty if the text is empty or invalid. An invalid text is also logged.
template <class Table>
std::optional<Table> ParseTable(std::string_view text, std::string_view origin) {
    if (text.empty()) {
        return std::nullopt;
    }

    std::string fault;
    std::optional<Table> table = ParseRecord<Table>(text, &fault);
    if (!table) {
        LogError("Quorvane ServerDataTable.{} ex:{}", origin, fault);
    }
    return table;
}

// The key is the member that `id` points to. One repeated id discards the whole table instead of
// the extra row: the ids 1, 2, 1 give an empty map.
template <class Row, class Id>
std::map<Id, Row> IndexById(const std::vector<Row>& rows, Id Row::* id, std::string_view fileName) {
    std::map<Id, Row> table;
    for (const Row& row : rows) {
        if (!table.emplace(row.*id, row).second) {
            LogError("{}: the id {} is given twice", fileName, row.*id);
            return {};
        }
    }
    return table;
}

} // namespace

// A marked table is already installed, so it is at most written to its file. An unmarked one is
// read from its file and handed to `install`, which sets the mark. If the file gives nothing, the
// table stays unmarked and the next call tries again.
template <class Table>
void ServerDataTable::LoadOrWriteThrough(const char* fileName, const std::optional<Table>& answered,
                                         void (ServerDataTable::*install)(const Table&)) {
    if (listLoadedTable.contains(fileName)) {
        // The mark may stem from an earlier load, in which case there is no answer to write.
        if (answered) {
            SaveFile(fileName, DataManager::Serialize(*answered));
        }
    } else if (const std::optional<Table> table = ParseTable<Table>(GetFileContents(fileName), fileName)) {
        (this->*install)(*table);
    }
}

void ServerDataTable::LoadTableFromLocalFile() {
    LoadOrWriteThrough(FILE_NAME_TABLE_SPEC_COIN, serverTable.coins, &ServerDataTable::LoadTableSpecCoin);
    LoadOrWriteThrough(FILE_NAME_TABLE_OPTION, serverTable.options, &ServerDataTable::LoadTableSpecOption);
    LoadOrWriteThrough(FILE_NAME_TABLE_SPEC_ITEM, serverTable.items, &ServerDataTable::LoadTableSpecItem);

    // Levels and boards were saved when they arrived, so only the unmarked case is left to handle
    // here.
    if (!listLoadedTable.contains(FILE_NAME_TABLE_LEVEL_DATA)) {
        LoadGameLevelDataFromLocalFile();
    }
    if (!listLoadedTable.contains(FILE_NAME_TABLE_MAP_DATA)) {
        LoadGameMapDataFromLocalFile();
    }
    // Dropping the response keeps the next call from writing the same tables again.
    serverTable = {};
}

bool ServerDataTable::LoadGameLevelDataFromLocalFile() {
    constexpr auto kStep = "LoadGameLevelDataFromLocalFile";
    LogInfo("Quorvane ServerDataTable.{}", kStep);

    const std::string text = GetFileContents(FILE_NAME_TABLE_LEVEL_DATA);
    // The first characters choose the form before anything is parsed, so a wrapped file must begin
    // exactly like this. Other text is parsed as a bare array.
    if (text.starts_with(R"({"game)")) {
        if (const auto wrapped = ParseTable<WrappedLevels>(text, kStep)) {
            levelsReceived.Raise(wrapped->game);
            LogInfo("Quorvane ServerDataTable.{} totalLevel1:{}", kStep, wrapped->game.size());
        }
    } else if (const auto levels = ParseTable<std::vector<PacketGameLevelData>>(text, kStep)) {
        levelsReceived.Raise(*levels);
        LogInfo("Quorvane ServerDataTable.{} totalLevel2:{}", kStep, levels->size());
    }
    // True even for text that did not parse and raised no event. No mark is set on this path, so
    // the next `LoadTableFromLocalFile` reads the file and raises the event again.
    return !text.empty();
}

bool ServerDataTable::LoadGameMapDataFromLocalFile() {
    constexpr auto kStep = "LoadGameMapDataFromLocalFile";
    LogInfo("Quorvane ServerDataTable.{}", kStep);

    const std::string text = GetFileContents(FILE_NAME_TABLE_MAP_DATA);
    if (text.starts_with(R"({"map)")) {
        if (const auto wrapped = ParseTable<WrappedBoards>(text, kStep)) {
            boardsReceived.Raise(wrapped->map);
        }
    } else if (const auto boards = ParseTable<std::vector<PacketGameMapData>>(text, kStep)) {
        boardsReceived.Raise(*boards);
    }
    return !text.empty();
}

// Reads the file regardless of the mark, so it can replace options that came from the server.
void ServerDataTable::LoadTableSpecOption() {
    const std::string text = GetFileContents(FILE_NAME_TABLE_OPTION);
    if (const auto options = ParseTable<std::vector<PacketDataOption>>(text, FILE_NAME_TABLE_OPTION)) {
        LoadTableSpecOption(*options);
    }
}

void ServerDataTable::SetTable(ServerTables answer) {
    // The answer is kept after installing because `LoadTableFromLocalFile` still has to write
    // parts of it. A second answer before that call replaces the first. Tables that an answer
    // leaves out keep their present content.
    serverTable = std::move(answer);
    if (serverTable.coins) {
        LoadTableSpecCoin(*serverTable.coins);
    }
    if (serverTable.items) {
        LoadTableSpecItem(*serverTable.items);
    }
    if (serverTable.options) {
        LoadTableSpecOption(*serverTable.options);
    }
    if (serverTable.levels) {
        LoadTableSpecGameLevelData(*serverTable.levels);
    }
    if (serverTable.boards) {
        LoadTableSpecGameMapData(*serverTable.boards);
    }
}

void ServerDataTable::LoadTableSpecCoin(const std::vector<PacketDataSpecCoin>& records) {
    m_dicTableCoin = IndexById(records, &PacketDataSpecCoin::lid, FILE_NAME_TABLE_SPEC_COIN);
    // The mark is set even when a repeated id left the map empty, so the local file does not step
    // in for a faulty answer.
    listLoadedTable.insert(FILE_NAME_TABLE_SPEC_COIN);
}

void ServerDataTable::LoadTableSpecItem(const PacketDataSpecItem& record) {
    // Without `shop_ingame` the old map stays and no mark is set, so an unmarked item table is
    // still read from its file.
    if (record.shop_ingame) {
        m_dicTableItemShop =
            IndexById(*record.shop_ingame, &PacketDataSpecItemData::iid, FILE_NAME_TABLE_SPEC_ITEM);
        listLoadedTable.insert(FILE_NAME_TABLE_SPEC_ITEM);
    }
}

void ServerDataTable::LoadTableSpecOption(const std::vector<PacketDataOption>& records) {
    m_dicTableOption = IndexById(records, &PacketDataOption::option_id, FILE_NAME_TABLE_OPTION);
    listLoadedTable.insert(FILE_NAME_TABLE_OPTION);

    // The fields are copied from the map, so it must be replaced first. `MAX_LEVEL`, for example,
    // stays at 40 until an option with that key arrives.
    SetOptionValue("MAX_LEVEL", MAX_LEVEL);
    SetOptionValue("SESSION_TIME_MINUTE", SessionTimeMinute);
    for (size_t index = 0; index < TutorialOpenLevel.size(); ++index) {
        // The keys count from 1 and the array from 0: `TUTORIAL_LV_1` fills entry 0 and
        // `TUTORIAL_LV_8` fills entry 7.
        SetOptionValue(fmt::format("TUTORIAL_LV_{}", index + 1), TutorialOpenLevel[index]);
    }
    SetOptionValue("Interstitial_GameClear_Count", InterstitalGameClearCount);
}

void ServerDataTable::LoadTableSpecGameLevelData(const std::vector<PacketGameLevelData>& records) {
    levelsReceived.Raise(records);
    // The list is saved without the `game` wrapper, so a later local read takes the bare array
    // branch.
    SaveFile(FILE_NAME_TABLE_LEVEL_DATA, DataManager::Serialize(records));
    listLoadedTable.insert(FILE_NAME_TABLE_LEVEL_DATA);
}

void ServerDataTable::LoadTableSpecGameMapData(const std::vector<PacketGameMapData>& records) {
    boardsReceived.Raise(records);
    SaveFile(FILE_NAME_TABLE_MAP_DATA, DataManager::Serialize(records));
    listLoadedTable.insert(FILE_NAME_TABLE_MAP_DATA);
}

void ServerDataTable::SetOptionValue(const std::string& key, int& target) const {
    if (const auto option = m_dicTableOption.find(key); option != m_dicTableOption.end()) {
        target = ParseInt(option->second.option_value).value_or(0);
    }
}

int ServerDataTable::GetTutorialIndex(int level) const {
    // The result counts from 0, so the level of `TUTORIAL_LV_3` gives 2 if no earlier entry has
    // the same level. Entries that were not set hold 0, and level 0 would match the first of them.
    const auto tutorial = std::ranges::find(TutorialOpenLevel, level);
    return tutorial == TutorialOpenLevel.end() ? -1 : static_cast<int>(tutorial - TutorialOpenLevel.begin());
}

void ServerDataTable::LoadLangTable(const std::vector<PacketDataLanguageData>& records) {
    m_dicTableLang.clear();
    for (const PacketDataLanguageData& record : records) {
        if (!record.lang_key.empty()) {
            // `emplace` keeps the first record of a key, so later duplicates are dropped silently,
            // unlike in `IndexById`.
            m_dicTableLang.emplace(record.lang_key, record);
        }
    }
}

std::string ServerDataTable::GetLangValue(const std::string& key) const {
    const auto entry = m_dicTableLang.find(key);
    // Line breaks are stored as a backslash and an "n". They are converted after trimming, so
    // breaks at either end of the text survive. An unknown key gives an empty text.
    return entry == m_dicTableLang.end() ? "" : ReplaceAll(Trim(entry->second.lang_value), "\\n", "\n");
}

std::string ServerDataTable::GetLangValueParam(const std::string& key, const LangParameters& values) const {
    using std::to_string;
    // The brackets belong to the match, which keeps `[NAME]` from touching `[USER_NAME]` or
    // `[ITEM_NAME]`. Values that the caller did not set appear as 0 or as nothing.
    const std::pair<std::string_view, std::string> replacements[] = {{"[LEVEL]", to_string(values.level)},
                                                                     {"[POINT]", to_string(values.point)},
                                                                     {"[STAR]", to_string(values.star)},
                                                                     {"[COUNT]", to_string(values.count)},
                                                                     {"[EPISODE]", to_string(values.episode)},
                                                                     {"[STAGE]", to_string(values.stage)},
                                                                     {"[NAME]", values.name},
                                                                     {"[USER_NAME]", values.user_name},
                                                                     {"[ITEM_NAME]", values.item_name},
                                                                     {"[TIME]", values.time},
                                                                     {"[SALE]", to_string(values.sale)},
                                                                     {"[COIN]", to_string(values.coin)},
                                                                     {"[TOKEN]", to_string(values.token)}};

    std::string text = GetLangValue(key);
    // Replacements run in the order of the list over the whole text, so inserted values are
    // searched too: a `name` of "[COIN]" ends up as the coin count.
    for (const auto& [placeholder, value] : replacements) {
        text = ReplaceAll(text, placeholder, value);
    }
    return text;
}

void ServerDataTable::SetLangValue(Label& label, const std::string& key) const {
    label.SetText(GetLangValue(key));
}

void ServerDataTable::SetLangValueParam(Label& label, const std::string& key,
                                        const LangParameters& values) const {
    label.SetText(GetLangValueParam(key, values));
}

// These differ in part from the ISO language codes, as in "GE" for German and "JP" for Japanese,
// so the two are not interchangeable. Languages without a case get "EN".
std::string_view ServerDataTable::GetLangCode(LanguageType language) {
    switch (language) {
    case LanguageType::FRENCH: return "FR";
    case LanguageType::GERMAN: return "GE";
    case LanguageType::ITALIAN: return "IT";
    case LanguageType::JAPANESE: return "JP";
    case LanguageType::KOREAN: return "KR";
    case LanguageType::PORTUGUESE: return "PO";
    case LanguageType::SPANISH: return "SP";
    case LanguageType::CHINESE: return "CH";
    default: return "EN";
    }
}

REGISTER_COMPONENT(ServerDataTable);

} // namespace plum
