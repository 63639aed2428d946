/*
 * Writes parts of a `Stage` as level text: the grid, the lines for tiles that the grid does not
 * show, and the goals. `IsInGrid` divides the tiles between the two: a kind with a token appears
 * in the grid, and one without can get a line of its own. A grid cell has room for one token, so a
 * block there is printed in place of the piece.
 */
#include "match3/stage/notation/level_text.h"

#include "match3/stage/notation/vocabulary.h"

#include <fmt/ranges.h>

#include <algorithm>
#include <map>

namespace plum {

namespace {

bool IsInGrid(const PanelData& tile) {
    const TileWord* word = WordOf(tile.paneltype);
    return word && !word->token.empty();
}

/// The number or colour that follows the cells in a tile's line.
std::string NumberOf(const TileWord& word, const PanelData& tile) {
    if (word.number == TileNumber::Shape) {
        // A stele keeps its shape in `defence`, where other kinds keep their strength.
        const Point size = SizeOf(static_cast<SteleType>(tile.defence));
        return fmt::format(" {}x{}", size.x, size.y);
    }
    return word.number == TileNumber::Strength ? fmt::format(" {}", tile.defence) : "";
}

} // namespace

std::string FormatCell(const Stage& stage, int index) {
    const std::vector<PanelData>& layers = stage.panels[index].listinfo;
    const auto block = std::ranges::find_if(layers, IsInGrid);
    return block == layers.end() ? PieceToken({stage.items[index], stage.colors[index]}) : TileToken(*block);
}

std::string FormatGrid(const Stage& stage) {
    Point last;
    for (int index = 0; index < kCellCount; ++index) {
        if (!stage.panels[index].Find(PanelType::Default_Empty)) {
            // Cells run row by row, so the latest open cell gives the last row, while the last
            // column needs a maximum. Open cells at 2,1 and 5,3 give six columns and four rows.
            // Holes on the left and at the top are kept, so that coordinates still fit.
            last = {std::max(last.x, Point::OfIndex(index).x), Point::OfIndex(index).y};
        }
    }

    std::string text;
    for (int y = 0; y <= last.y; ++y) {
        for (int x = 0; x <= last.x; ++x) {
            text += FormatCell(stage, Point{x, y}.Index()) + (x < last.x ? ' ' : '\n');
        }
    }
    return text;
}

std::string FormatTiles(const Stage& stage) {
    // Keyed by name and number, so equal tiles gather their cells in one line and the lines come
    // out sorted.
    std::map<std::pair<std::string_view, std::string>, std::string> cellsOfTile;
    for (int index = 0; index < kCellCount; ++index) {
        for (const PanelData& tile : stage.panels[index].listinfo) {
            const TileWord* word = WordOf(tile.paneltype);
            // `value` is the anchor's index, so a stele is printed once, at its anchor.
            const bool isRestOfStele = tile.paneltype == PanelType::Stele && tile.value != index;
            if (word && word->level != TileLevel::Ground && !IsInGrid(tile) && !isRestOfStele &&
                !IsSpecialPanel(tile.paneltype)) {
                const auto [x, y] = Point::OfIndex(index);
                cellsOfTile[{word->name, NumberOf(*word, tile)}] += fmt::format(" {},{}", x, y);
            }
        }
    }

    std::string text;
    for (const auto& [tile, cells] : cellsOfTile) {
        // The cells and the number bring their own leading spaces, as in " 0,1 2,1" and " 3".
        text += fmt::format("{}{}{}\n", tile.first, cells, tile.second);
    }
    return text;
}

std::string FormatGoals(const std::vector<MissionInfo>& goals) {
    std::vector<std::string> texts;
    for (const MissionInfo& goal : goals) {
        texts.push_back(fmt::format("{} {}", GoalName(goal.kind), goal.count));
    }
    // No goals give an empty text.
    return fmt::format("{}", fmt::join(texts, ", "));
}

} // namespace plum
