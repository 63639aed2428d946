/*
 * Turns a level written as text into the two records that the level tables would hold. The rows
 * are written for the eye, top first, while `board_data` is one comma-separated list that starts
 * at the bottom left, so `BoardDataOfRows` goes through a grid.
 */
#include "tools/bots/map/map_level_text.h"

#include "engine/base/text.h"

namespace plum {

namespace {

std::string BoardDataOfRows(std::string_view rows) {
    CellGrid<std::string_view> items("0");
    const std::vector<std::string_view> lines = Split(Trim(rows), '\n');
    // Of ten lines, the first gets y = 9 and the last y = 0. With fewer lines, the upper rows keep
    // "0", which means no cell.
    int y = static_cast<int>(lines.size());
    for (const std::string_view line : lines) {
        --y;
        int x = 0;
        for (const std::string_view item : Split(line, ' ')) {
            // Repeated spaces give empty items, which must not use up a column.
            if (!item.empty()) {
                items(x++, y) = item;
            }
        }
    }

    std::string text;
    for (int index = 0; index < kGridSize * kGridSize; ++index) {
        // The x runs fastest: in a grid of 10, index 13 is cell 3,1.
        text += fmt::format("{}{}", index > 0 ? "," : "", items(index % kGridSize, index / kGridSize));
    }
    return text;
}

} // namespace

PacketGameLevelData MapLevelText::LevelRecord() const {
    return {.collect_data = goals,
            .game_mode = static_cast<int>(mode),
            .gid = gid,
            .map_mode = modeOptions,
            .move_count = moves};
}

PacketGameMapData MapLevelText::BoardRecord() const {
    return {.board_data = BoardDataOfRows(rows),
            .drop = drops,
            .drop_block_prob = colors,
            .gid = gid,
            .map_param = taughtSwap.empty() ? "" : "Tutorial:" + taughtSwap,
            .mid = 1,
            .moving = moving,
            .road = road,
            .rotation = rotating};
}

std::string PlainMapRows() {
    std::string rows = "R:G R:G R:G R:G R:G R:G R:G R:G R:G\n";
    for (int row = 1; row < kGridSize; ++row) {
        rows += "R R R R R R R R R\n";
    }
    return rows;
}

} // namespace plum
