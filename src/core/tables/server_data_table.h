#pragma once

#include "core/enums.h"
#include "core/singleton.h"
#include "core/tables/table_records.h"
#include "engine/base/event.h"

#include <array>
#include <map>
#include <set>

namespace plum {

class Label;

/// The values of the placeholders in a text of the server's language table.
struct LangParameters {
    int level = 0, point = 0, star = 0, count = 0, episode = 0, stage = 0;
    std::string name, user_name, item_name, time;
    int sale = 0, coin = 0, token = 0;
};

/// The fixed tables that start-up loads: coin shop, item shop, options, and the map engine's levels. A table
/// that does not parse, or repeats an id, is logged and stays empty.
class ServerDataTable : public ComponentSingleton<ServerDataTable> {
public:
    void LoadTableFromLocalFile();
    /// Both return whether their file had any content.
    bool LoadGameLevelDataFromLocalFile();
    bool LoadGameMapDataFromLocalFile();
    void LoadTableSpecOption();

    /// Takes the tables from a server response. Levels and boards are written to their files at once, the
    /// other tables by the next `LoadTableFromLocalFile`.
    void SetTable(ServerTables answer);

    /// Marks all tables as not loaded.
    void InitTable() { listLoadedTable.clear(); }

    void LoadTableSpecCoin(const std::vector<PacketDataSpecCoin>& records);
    void LoadTableSpecItem(const PacketDataSpecItem& record);
    void LoadTableSpecOption(const std::vector<PacketDataOption>& records);
    void LoadTableSpecGameLevelData(const std::vector<PacketGameLevelData>& records);
    void LoadTableSpecGameMapData(const std::vector<PacketGameMapData>& records);

    /// An option that is not a number sets `target` to 0; a missing option leaves it unchanged.
    void SetOptionValue(const std::string& key, int& target) const;
    /// The first tutorial that opens at this level, or -1.
    int GetTutorialIndex(int level) const;

    // The server's language table, which nothing fills today.
    void LoadLangTable(const std::vector<PacketDataLanguageData>& records);
    std::string GetLangValue(const std::string& key) const;
    std::string GetLangValueParam(const std::string& key, const LangParameters& values) const;
    void SetLangValue(Label& label, const std::string& key) const;
    void SetLangValueParam(Label& label, const std::string& key, const LangParameters& values) const;
    static std::string_view GetLangCode(LanguageType language);

    /// The map engine gets its levels and boards from these events.
    Event<const std::vector<PacketGameLevelData>&> levelsReceived;
    Event<const std::vector<PacketGameMapData>&> boardsReceived;

    std::map<int, PacketDataSpecCoin> m_dicTableCoin;
    std::map<int, PacketDataSpecItemData> m_dicTableItemShop;
    std::map<std::string, PacketDataOption> m_dicTableOption;
    std::map<std::string, PacketDataLanguageData> m_dicTableLang;
    /// The file names of the tables that are already loaded.
    std::set<std::string> listLoadedTable;

    int MAX_LEVEL = 40;
    int InterstitalGameClearCount = 5;
    int SessionTimeMinute = 10;
    std::array<int, 8> TutorialOpenLevel{};

private:
    template <class Table>
    void LoadOrWriteThrough(const char* fileName, const std::optional<Table>& answered,
                            void (ServerDataTable::*install)(const Table&));

    ServerTables serverTable;
};

} // namespace plum
