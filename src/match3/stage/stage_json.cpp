#include "match3/stage/stage_json.h"

#include "match3/stage/stage_record.h"

#include <fmt/ranges.h>

namespace plum {

namespace {

/// One line for each row of the field, or for each cell when the cells are JSON objects.
std::string FormatCellList(const Json::List& cells) {
    const size_t cellsPerLine = cells.front().IsMap() ? 1 : MatchDefine::MaxX;

    std::string text = "[";
    for (size_t index = 0; index < cells.size(); ++index) {
        text += index > 0 ? "," : "";
        text += index % cellsPerLine == 0 ? "\n    " : " ";
        text += cells[index].Dump();
    }
    return text + "\n  ]";
}

} // namespace

std::string FormatStageJson(const Stage& stage) {
    const Json record = ToJson(stage);

    std::vector<std::string> settings;
    std::vector<std::string> cellLists;
    for (const auto& [key, value] : record.Members()) {
        if (value.Items().size() == kCellCount) {
            cellLists.push_back(fmt::format("  \"{}\": {}", key, FormatCellList(value.Items())));
        } else {
            settings.push_back(fmt::format("  \"{}\": {}", key, value.Dump()));
        }
    }
    return fmt::format("{{\n{},\n\n{}\n}}\n", fmt::join(settings, ",\n"), fmt::join(cellLists, ",\n"));
}

} // namespace plum
