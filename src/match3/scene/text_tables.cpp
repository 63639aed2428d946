/*
 * Reads tables of "|" columns into typed rows and answers lookups on them. All loads share one
 * path: the table's text is split into lines, each line into columns, and the columns go to the
 * row's fields in order. The Load methods mostly differ in table name, target list and complaint;
 * the one for ad presents also builds the running sums that `GetADPresent` searches. The language
 * and the numbered texts are kept by `PerGame` and not in the component, so the static functions
 * need no instance.
 */
#include "match3/scene/text_tables.h"

#include "core/save/secure_prefs.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/data/resources.h"

#include <algorithm>

namespace plum {

REGISTER_COMPONENT(TableDataManager);

namespace {

struct NumberedTexts {
    TableDataManager::Language language = TableDataManager::Language::EN;
    std::vector<LocalizingT> rows;
    bool loaded = false;
};

/// Hands the columns of one line to the members of a row.
class ColumnReader {
public:
    explicit ColumnReader(std::string_view line) : columns(Split(line, '|')) {}

    // The comma fold runs from left to right, so the members take their columns in the order in
    // which they are passed.
    template <class... Members>
    void operator()(std::string_view, Members&... members) {
        (Read(members), ...);
    }

    // Stays set once a column is missing or a number cannot be parsed. Surplus columns at the end
    // of a line do not set it.
    bool failed = false;

private:
    std::string_view Next() {
        // After a failure no further column is handed out, and the remaining members read empty
        // text.
        failed |= next >= columns.size();
        return failed ? "" : columns[next++];
    }

    void Read(std::string& text) { text = Next(); }

    // Chosen over the template below because a plain function wins when both fit equally well.
    void Read(std::array<int, 3>& numbers) {
        for (int& number : numbers) {
            Read(number);
        }
    }

    // Also serves enums, whose value is cast without a range check. Text that is no number stores
    // 0 and fails the row.
    template <class Number>
    void Read(Number& number) {
        const std::optional<int> value = ParseInt(Next());
        failed |= !value;
        number = static_cast<Number>(value.value_or(0));
    }

    std::vector<std::string_view> columns;
    size_t next = 0;
};

/// Returns the number of the line at which it failed, counted from 0.
template <class Row>
std::optional<int> AppendRows(std::string_view table, std::vector<Row>& rows) {
    const std::string path = fmt::format("data/Table/{}", table);
    if (!resources::Exists(path)) {
        // A missing table gives the same result as a fault in its first line.
        return 0;
    }

    const std::string text = resources::Text(path);
    int lineNumber = 0;
    for (const std::string_view line : Split(text, '\n')) {
        if (line.empty()) {
            // This also keeps a newline at the end of the table from counting as a faulty row.
            break;
        }

        Row row;
        ColumnReader reader(line);
        FieldAccess::Visit(row, reader);
        if (reader.failed) {
            // The faulty row is dropped, while the rows before it stay in `rows`.
            return lineNumber;
        }
        rows.push_back(std::move(row));
        ++lineNumber;
    }
    return std::nullopt;
}

template <class Row>
void Load(std::string_view table, std::vector<Row>& rows, std::string_view complaint) {
    if (AppendRows(table, rows)) {
        LogError("{}", complaint);
    }
}

} // namespace

TableDataManager::Language& TableDataManager::CurrentLanguage() {
    return PerGame<NumberedTexts>().language;
}

void TableDataManager::LocalTextSetting(std::string_view) {
    CurrentLanguage() = Language::EN;
    // The key's spelling is part of the saved data; another spelling would be another entry.
    SecurityPlayerPrefs::SetInt("CurrenLanguage", static_cast<int>(Language::EN));
}

void TableDataManager::Load_LocalizingTable() {
    NumberedTexts& texts = PerGame<NumberedTexts>();
    texts.rows.clear();
    // Set whatever the outcome of the read, so a missing or faulty table is not read again on each
    // lookup.
    texts.loaded = true;
    if (const std::optional<int> line = AppendRows("Text", texts.rows)) {
        LogError("Error :{}  Load_LocalizingTable", *line);
    }
}

std::string TableDataManager::GetLocalizeText(int nIndex) {
    const NumberedTexts& texts = PerGame<NumberedTexts>();
    if (!texts.loaded) {
        Load_LocalizingTable();
    }

    // Searches from the front, so the first of several rows with the same number wins.
    const auto row = std::ranges::find(texts.rows, nIndex, &LocalizingT::index);
    if (row == texts.rows.end()) {
        LogError("{} : Localizing Data NULL: ", nIndex);
        return "NULL Data";
    }

    switch (texts.language) {
    case Language::KO: return row->kor;
    case Language::JA: return row->ja;
    case Language::ZH_TW: return row->zh_TW;
    case Language::ZH_CN: return row->zh_CN;
    case Language::DE: return row->de;
    case Language::FR: return row->fr;
    // Serves EN, and also RU, HI, PL and AR, which have no case of their own.
    default: return row->eng;
    }
}

void TableDataManager::Load_GateWay() {
    Load("1_gateway", m_GateWay, "Load_GateWay");
}

void TableDataManager::Load_GoldBox() {
    Load("2_goldbox", m_GoldBoxStage, "Load_GoldBox");
}

void TableDataManager::Load_DailyReward() {
    Load("4_daily_reward", m_DailyReward, "Load_DailyReward");
}

void TableDataManager::Load_Shop() {
    Load("5_store", m_ShopList, "Load_Shop");
}

void TableDataManager::Load_FoodTruck() {
    Load("6_foodcar", m_Foodtruck, "Load_FoodTruck error");
}

void TableDataManager::Load_MissionGold() {
    Load("7_mission", m_missiongold, "Load_MissionGold error");
}

void TableDataManager::Load_BuyGold() {
    Load("8_buyprice", m_buyprice, "Load_BuyGold error");
}

void TableDataManager::Load_Achivement() {
    Load("9_gpgs", m_achivement, "Load_Achivement error");
}

void TableDataManager::Load_Cp() {
    Load("10_cp", m_cp, "Load_cp error");
}

void TableDataManager::Load_FreeCoinReward() {
    Load("11_freecoin", m_FreeRewardlist, "Load_FreeCoinReward error");
}

void TableDataManager::Load_PackageItem() {
    Load("12_specialitem", m_packageitem, "Load_PackageItem error");
}

void TableDataManager::Load_FreeBoxReward() {
    Load("13_freeBox", m_FreeBoxlist, "Load_FreeBoxReward error");
}

void TableDataManager::Load_ADPresent() {
    // A separate list lets the running sum start at 0 with the rows of this load.
    std::vector<ADPresentData> rows;
    const std::optional<int> faultyLine = AppendRows("14_adbonus", rows);

    int sum = 0;
    for (ADPresentData& row : rows) {
        // The sum includes the row itself, so weights of 5, 0 and 15 give 5, 5 and 20. The numbers
        // 0 to 4 then pick the first row and 5 to 19 the third; a row of weight 0 is not picked.
        sum += row.prob;
        row.prob_index = sum;
        m_ADPresents.push_back(row);
    }

    // The rows before a faulty line are kept, but `total_prob` changes only after a complete read.
    if (faultyLine) {
        LogError("Load_Character error : line {} cannot be read", *faultyLine);
    } else {
        total_prob = sum;
    }
}

const ADPresentData* TableDataManager::GetADPresent(int prob_index) const {
    for (const ADPresentData& row : m_ADPresents) {
        // The sums must not fall along the list, as the first one above the number decides.
        if (row.prob_index > prob_index) {
            return &row;
        }
    }
    // An empty list ends here as well, whatever the number.
    LogError("Index Not Hit");
    return nullptr;
}

} // namespace plum
