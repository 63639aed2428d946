/*
 * Turns the text resource into rows, one for each line, and stops at the first line that is not a
 * row. Texts are matched to languages by position alone, so `kColumns` must keep the order of the
 * file's columns.
 */
#include "core/tables/localizing_table.h"

#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/data/resources.h"

namespace plum {

namespace {

constexpr auto kResource = "table/Text";

constexpr std::string LocalizingT::* kColumns[] = {
    &LocalizingT::kor, &LocalizingT::eng, &LocalizingT::ja, &LocalizingT::zh_TW, &LocalizingT::zh_CN,
    &LocalizingT::de,  &LocalizingT::fr,  &LocalizingT::ru, &LocalizingT::hi,    &LocalizingT::pl};

std::optional<LocalizingT> ReadRow(std::string_view line) {
    const std::vector<std::string_view> fields = Split(line, '|');
    // The index comes before the ten texts, so a row needs at least 11 fields; further ones are
    // ignored.
    if (fields.size() <= std::size(kColumns) || !ParseInt(fields[0])) {
        return std::nullopt;
    }

    LocalizingT row{.index = *ParseInt(fields[0])};
    for (size_t column = 0; column < std::size(kColumns); ++column) {
        row.*kColumns[column] = fields[column + 1];
    }
    return row;
}

} // namespace

std::vector<LocalizingT> CustomLocalization::Load_LocalizingTable() {
    const std::string text = resources::Text(kResource);
    std::vector<LocalizingT> rows;
    // A missing resource counts as incomplete from the start, so it is logged even if no line is
    // faulty.
    bool complete = resources::Exists(kResource);

    for (const std::string_view line : Split(text, '\n')) {
        std::optional<LocalizingT> row = ReadRow(line);
        if (!row) {
            // An empty line is a normal end. Another unreadable line marks the table as
            // incomplete, but the rows before it are still returned.
            complete = complete && line.empty();
            break;
        }
        rows.push_back(std::move(*row));
    }

    if (!complete) {
        LogError("Error :{}  Load_LocalizingTable", rows.size());
    }
    return rows;
}

} // namespace plum
