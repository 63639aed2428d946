#include "tools/editor/cell_record.h"

#include "engine/base/lists.h"
#include "engine/base/log.h"

namespace plum {

namespace {

constexpr std::array kWrittenDropOrder{DROP_DIR::D, DROP_DIR::U, DROP_DIR::R, DROP_DIR::L, DROP_DIR::List};

std::vector<DROP_DIR> DropDirsToWrite(const CellRecord& cell) {
    std::vector<DROP_DIR> directions;
    for (const DROP_DIR direction : kWrittenDropOrder) {
        if (Contains(cell.arrows, direction)) {
            directions.push_back(direction);
        }
    }
    return directions.empty() ? std::vector{DROP_DIR::U} : directions;
}

std::vector<PanelData> TilesToWrite(const CellRecord& cell) {
    std::vector<PanelData> tiles = cell.Tiles();
    for (PanelData& tile : tiles) {
        if (tile.paneltype == PanelType::ConveyerBelt) {
            tile.addData = ToJson(cell.m_ConveyerBeltInfo).Dump();
        }
    }

    if (cell.hasFloorUnderCreator) {
        tiles.insert(tiles.begin(), {PanelType::Default_Full});
    }
    return tiles;
}

/// The editor keeps one tile in each layer. Of a creator and its floor, the record remembers the floor.
void PlaceOrReport(const PanelData& tile, CellRecord& cell, int index) {
    const TileRule* rule = FindTileRule(tile.paneltype);
    if (!rule) {
        LogWarning("Cell {} loses a tile of the unknown kind {}", index, static_cast<int>(tile.paneltype));
        return;
    }

    std::optional<PanelData>& layer = cell.Layer(rule->layer);
    if (layer && tile.paneltype != PanelType::Creator_Empty) {
        LogWarning("Cell {} loses {}, because {} lies in the same layer", index, EnumName(layer->paneltype),
                   EnumName(tile.paneltype));
    }
    layer = tile;
}

} // namespace

bool CellRecord::Has(PanelType type) const {
    return std::ranges::any_of(layers, [type](const auto& tile) { return tile && tile->paneltype == type; });
}

std::vector<PanelData> CellRecord::Tiles() const {
    std::vector<PanelData> tiles;
    for (const std::optional<PanelData>& tile : layers) {
        if (tile) {
            tiles.push_back(*tile);
        }
    }
    return tiles;
}

CellRecord ReadCell(const Stage& stage, int index) {
    CellRecord cell;
    for (const PanelData& tile : stage.panels[index].listinfo) {
        PlaceOrReport(tile, cell, index);
        if (tile.paneltype == PanelType::ConveyerBelt) {
            cell.m_ConveyerBeltInfo =
                ParseRecord<ConveyerBeltInfo>(tile.addData).value_or(ConveyerBeltInfo());
        }
    }

    cell.hasFloorUnderCreator =
        cell.Has(PanelType::Creator_Empty) && stage.panels[index].Find(PanelType::Default_Full);
    cell.piece = {stage.items[index], stage.colors[index]};
    cell.arrows = HasIndex(stage.DropDirs, index) ? stage.DropDirs[index] : std::vector{DROP_DIR::U};
    cell.hasFocus = Contains(stage.focus, index);
    return cell;
}

void WriteCell(const CellRecord& cell, Stage& stage, int index) {
    stage.DropDirs.at(index) = DropDirsToWrite(cell);
    stage.panels[index].listinfo = TilesToWrite(cell);
    stage.items[index] = cell.piece.items;
    stage.colors[index] = cell.piece.colors;

    if (!cell.hasFocus) {
        std::erase(stage.focus, index);
    } else if (!Contains(stage.focus, index)) {
        stage.focus.push_back(index);
    }
}

} // namespace plum
