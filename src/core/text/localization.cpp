/*
 * Reads a table of texts from XML and looks texts up by key and language. `LoadXML` replaces the
 * shared table only once the rows and their header are there, then gives the translator its lookup
 * function and sets the player's language, in that order because setting a language tells the
 * translator that texts changed. A lookup finds the row by key and the cell by the language's
 * place among the columns. Where there is no text, `Localize` returns the key itself.
 */
#include "core/text/localization.h"

#include "core/records/player_data.h"
#include "engine/base/text.h"
#include "engine/data/resources.h"
#include "engine/graphics/label.h"

#include <pugixml.hpp>

#include <sstream>

namespace plum {

namespace {

constexpr auto kTableResource = "language";
constexpr auto kHeaderKey = "KEY";

constexpr std::pair<std::string_view, LanguageType> kColumnNames[] = {
    {"English", LanguageType::ENGLISH}, {"Vietnamese", LanguageType::VIETNAMESE},
    {"French", LanguageType::FRENCH},   {"Japanese", LanguageType::JAPANESE},
    {"Korean", LanguageType::KOREAN},   {"Chinese", LanguageType::CHINESE},
    {"Dutch", LanguageType::DUTCH},     {"German", LanguageType::GERMAN},
    {"Italian", LanguageType::ITALIAN}, {"Portuguese", LanguageType::PORTUGUESE},
    {"Russian", LanguageType::RUSSIAN}, {"Spanish", LanguageType::SPANISH}};

struct LanguageFontTable {
    static constexpr auto kResource = "data/language_fonts";

    struct Entry {
        LanguageType key = LanguageType::UNKNOWN;
        std::string font;

        FIELDS(Entry, key, font);
    };

    std::vector<Entry> data;

    FIELDS(LanguageFontTable, data);
};

/// One text for each language column; empty where the file has a comment instead.
using Row = std::vector<std::optional<std::string>>;
using Rows = std::map<std::string, Row, std::less<>>;

struct LanguageTable {
    Rows rows;
    /// `UNKNOWN` for a column that is not understood.
    std::vector<LanguageType> columns;
    // Can be a language that has no column: then lookups find nothing, and `currentFont` stays as
    // it was.
    LanguageType currentLanguage = LanguageType::UNKNOWN;
    std::string currentFont;
    Event<LanguageType> updateLanguageEvent;
};

LanguageTable& Table() {
    return PerGame<LanguageTable>();
}

// Plain text is returned as parsed, while an element is printed back unformatted and unescaped, so
// tags inside a cell stay part of its text.
std::string Markup(pugi::xml_node node) {
    if (node.type() == pugi::node_pcdata) {
        return node.value();
    }

    std::ostringstream markup;
    node.print(markup, "", pugi::format_raw | pugi::format_no_escapes);
    return markup.str();
}

Row ReadRow(pugi::xml_node row) {
    Row cells;
    for (const pugi::xml_node cell : row.children()) {
        // A comment takes up a cell too, so that the cells after it stay under their own columns.
        // It counts as a missing text, whereas an empty element is a text that is there, the empty
        // string.
        std::optional<std::string>& text = cells.emplace_back();
        if (cell.type() != pugi::node_comment) {
            text.emplace();
            for (const pugi::xml_node part : cell.children()) {
                *text += Markup(part);
            }
        }
    }
    return cells;
}

Rows ReadRows(pugi::xml_node root) {
    Rows rows;
    for (const pugi::xml_node row : root.children()) {
        if (row.type() == pugi::node_comment) {
            continue;
        }

        const pugi::xml_attribute key = row.attribute("key");
        // `emplace` does not overwrite, so of two rows with the same key the first one counts. A
        // row without a key is left out.
        if (!key || !rows.emplace(key.value(), ReadRow(row)).second) {
            LogError("Node: {}ex {}", Markup(row), key ? "this key is given twice" : "the row has no key");
        }
    }
    return rows;
}

std::vector<LanguageType> ReadColumns(const Row& header) {
    std::vector<LanguageType> columns;
    for (const std::optional<std::string>& name : header) {
        const auto known =
            std::ranges::find_if(kColumnNames, [&](auto column) { return column.first == name; });
        // An unknown name still gets an entry, because a column's position here is the index into
        // the cells of a row.
        columns.push_back(known == std::end(kColumnNames) ? LanguageType::UNKNOWN : known->second);
        if (columns.back() == LanguageType::UNKNOWN) {
            LogError("{}: the column \"{}\" is no language", kTableResource, name.value_or(""));
        }
    }
    return columns;
}

std::optional<size_t> ColumnOf(LanguageType language) {
    const std::vector<LanguageType>& columns = Table().columns;
    const auto column = std::ranges::find(columns, language);
    // Unknown columns are listed as `UNKNOWN`, so asking for that value must not match the first
    // of them.
    if (language == LanguageType::UNKNOWN || column == columns.end()) {
        return std::nullopt;
    }
    return column - columns.begin();
}

} // namespace

namespace CustomLocalization {

void Load() {
    LoadXML(resources::Text(kTableResource));
}

bool LoadXML(std::string_view xmlText) {
    pugi::xml_document document;
    // Escapes are not parsed, so entities stay in the texts as written. Comments are kept because
    // `ReadRow` counts them as cells.
    constexpr unsigned kRawMarkup = pugi::parse_declaration | pugi::parse_comments | pugi::parse_eol;
    if (!document.load_buffer(xmlText.data(), xmlText.size(), kRawMarkup)) {
        return false;
    }

    // The declaration is kept as the document's first node, which makes the root the second; a
    // text that holds only the root element is refused. The root itself needs at least two
    // children.
    const pugi::xml_node root = document.first_child().next_sibling();
    if (!root.first_child().next_sibling()) {
        return false;
    }

    Rows rows = ReadRows(root);
    if (!rows.contains(kHeaderKey)) {
        LogError("{}: no row \"{}\" names the columns", kTableResource, kHeaderKey);
        return false;
    }

    LanguageTable& table = Table();
    table.columns = ReadColumns(rows[kHeaderKey]);
    table.rows = std::move(rows);
    for (const auto& [key, row] : table.rows) {
        // Surplus cells belong to no language, so no lookup returns them. A row that is too short
        // is accepted and just lacks its last languages.
        if (row.size() > table.columns.size()) {
            LogError("{}: the row \"{}\" has more cells than there are columns", kTableResource, key);
        }
    }

    PerGame<Translator>().translate = [](const std::string& key) { return Localize(key); };
    const LanguageType chosen = PlayerData::Current().languageType;
    SetLanguage(chosen == LanguageType::UNKNOWN ? LanguageType::ENGLISH : chosen);
    return true;
}

void SetLanguage(LanguageType language) {
    LanguageTable& table = Table();
    PlayerData::Current().languageType = language;
    table.currentLanguage = language;
    // The choice stored above is kept even without a column, but the font, labels and listeners
    // are left as they were.
    if (!ColumnOf(language)) {
        return;
    }

    // The font is set first, so that whoever reacts to the changed texts or to the event finds the
    // new one.
    table.currentFont = GetFont(language);
    PerGame<Translator>().font = table.currentFont;
    PerGame<Translator>().TextsChanged();
    table.updateLanguageEvent.Raise(language);
}

LanguageType GetLanguageType() {
    return Table().currentLanguage;
}

Event<LanguageType>& UpdateLanguageEvent() {
    return Table().updateLanguageEvent;
}

std::vector<LanguageType> Languages() {
    std::vector<LanguageType> languages = Table().columns;
    std::erase(languages, LanguageType::UNKNOWN);
    return languages;
}

std::vector<std::string> AllTexts() {
    std::vector<std::string> texts;
    for (const auto& [key, row] : Table().rows) {
        texts.push_back(Get(key, ""));
    }
    return texts;
}

std::optional<std::string> Get(std::string_view key) {
    const std::optional<std::string> text = Get(key, GetLanguageType());
    // In the table a line break is written as two characters, a backslash and an n; here it
    // becomes a real one.
    return text ? std::optional(ReplaceAll(*text, "\\n", "\n")) : std::nullopt;
}

std::string Get(std::string_view key, std::string_view defaultValue) {
    return Get(key).value_or(std::string(defaultValue));
}

std::optional<std::string> Get(std::string_view key, LanguageType language) {
    const Rows& rows = Table().rows;
    const auto row = rows.find(key);
    const std::optional<size_t> column = ColumnOf(language);
    if (row == rows.end() || !column || *column >= row->second.size()) {
        return std::nullopt;
    }
    return row->second[*column];
}

std::optional<std::string> GetKey(std::string_view text, LanguageType& language) {
    // Goes through the languages in column order, so a text that is the same in two of them is
    // reported for the earlier column. It is compared with the raw cells, before line breaks are
    // replaced.
    for (const LanguageType candidate : Languages()) {
        for (const auto& [key, row] : Table().rows) {
            if (Get(key, candidate) == text) {
                language = candidate;
                return key;
            }
        }
    }

    language = LanguageType::UNKNOWN;
    return std::nullopt;
}

std::string GetFont() {
    return Table().currentFont;
}

std::string GetFont(LanguageType language) {
    const auto& fonts = Asset<LanguageFontTable>().data;
    if (fonts.empty()) {
        return "";
    }

    const auto entry = std::ranges::find(fonts, language, &LanguageFontTable::Entry::key);
    return entry == fonts.end() ? fonts.front().font : entry->font;
}

} // namespace CustomLocalization

std::string Localize(std::string_view key) {
    return CustomLocalization::Get(key, key);
}

std::string LocalizeWith(std::string_view key, const std::vector<std::string>& values) {
    std::string text = Localize(key);
    for (size_t index = 0; index < values.size(); ++index) {
        text = ReplaceAll(text, fmt::format("{{{}}}", index), values[index]);
    }
    return text;
}

std::string ColorBrackets(std::string_view text, std::string_view colorHex) {
    // The brackets themselves vanish: of "Win (3) levels" only the 3 remains between the tags.
    return ReplaceAll(ReplaceAll(text, "(", fmt::format("<color=#{}>", colorHex)), ")", "</color>");
}

} // namespace plum
