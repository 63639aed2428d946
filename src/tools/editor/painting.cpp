#include "tools/editor/painting.h"

#include "engine/base/lists.h"
#include "match3/stage/tile_flags.h"
#include "tools/editor/belts.h"
#include "tools/editor/spawn_lines.h"

namespace plum {

namespace {

constexpr ItemData kRandomPlainPiece{ItemType::Normal, ColorType::Rnd};

bool AllTilesAllow(const CellRecord& cell, bool TileFlags::* flag) {
    return std::ranges::all_of(cell.Tiles(),
                               [flag](const PanelData& tile) { return GetPanelInfo(tile.paneltype)->*flag; });
}

void PutPiece(CellRecord& cell, ItemData piece) {
    if (!cell.Tiles().empty() && AllTilesAllow(cell, &TileFlags::ItemExist)) {
        cell.piece = piece;
    }
}

void PutTile(CellRecord& cell, PanelData tile) {
    const TileRule& rule = *FindTileRule(tile.paneltype);
    const TileFlags& flags = *GetPanelInfo(tile.paneltype);

    if (rule.layer != PanelSort::Default && !cell.Has(PanelType::Default_Full)) {
        PutTile(cell, {PanelType::Default_Full});
    }
    if (rule.layer == PanelSort::Floor && !AllTilesAllow(cell, &TileFlags::TogetherMission)) {
        return;
    }

    if (!flags.ItemExist) {
        cell.piece = {};
    }
    if (!flags.TogetherMission) {
        cell.Layer(PanelSort::Floor).reset();
    }
    for (const PanelSort layer : rule.clears) {
        cell.Layer(layer).reset();
    }

    // A warp that is painted over another keeps the number, and a belt over a belt its course.
    std::optional<PanelData>& layer = cell.Layer(rule.layer);
    if (IsWarpTile(tile.paneltype) && layer) {
        tile.value = layer->value;
    }
    if (tile.paneltype == PanelType::ConveyerBelt && !cell.Has(PanelType::ConveyerBelt)) {
        cell.m_ConveyerBeltInfo = LooseBelt();
    }
    layer = tile;

    cell.hasFloorUnderCreator = false;
    if (tile.paneltype == PanelType::Default_Full) {
        PutPiece(cell, kRandomPlainPiece);
    }
}

void TakeTile(CellRecord& cell, const TileRule& rule) {
    if (rule.leaves == PanelType::Default_Empty) {
        cell.arrows.clear();
    }
    if (rule.leaves) {
        if (!cell.Has(*rule.leaves)) {
            PutTile(cell, {*rule.leaves});
        }
        return;
    }

    const std::optional<PanelData> removed = std::exchange(cell.Layer(rule.layer), std::nullopt);
    if (removed && !GetPanelInfo(removed->paneltype)->ItemExist) {
        PutPiece(cell, kRandomPlainPiece);
    }
}

} // namespace

void Painting::ReadCells() {
    CCS.DropDirs.resize(kCellCount, {DROP_DIR::U});
    for (int index = 0; index < kCellCount; ++index) {
        cells[index] = ReadCell(CCS, index);
    }
}

void Painting::SetItem(int index, ItemData piece) {
    PutPiece(cells[index], piece);
    SaveCopyData(index);
}

void Painting::DeleteItem(int index, bool leaveEmpty) {
    cells[index].piece = {};
    if (!leaveEmpty) {
        PutPiece(cells[index], kRandomPlainPiece);
    }
    SaveCopyData(index);
}

void Painting::SetPanel_Click(int index, PanelType type, int defence) {
    if (type == PanelType::Cake_A || type == PanelType::JewelTree_A) {
        SetQuarters(index, type, defence);
    } else if (type == PanelType::Stele) {
        SetStele(index, defence);
    } else {
        SetPanel(index, {type, defence});
    }
}

void Painting::SetPanel(int index, const PanelData& tile) {
    if (FindTileRule(tile.paneltype)) {
        PutTile(cells[index], tile);
        SaveCopyData(index);
    }
}

void Painting::SetQuarters(int anchor, PanelType first, int defence) {
    for (int quarter = 0; quarter < 4; ++quarter) {
        const Point cell = Point::OfIndex(anchor) + Point{quarter % 2, quarter / 2};
        if (cell.IsOnField()) {
            SetPanel(cell.Index(), {static_cast<PanelType>(static_cast<int>(first) + quarter), defence});
        }
    }
}

void Painting::SetStele(int anchor, int shape) {
    const std::vector<int> footprint = GetSteleBoads(anchor, static_cast<SteleType>(shape));
    if (std::ranges::any_of(footprint, [this](int index) { return cells[index].Has(PanelType::Stele); })) {
        return;
    }

    for (const int index : footprint) {
        SetPanel(index, {PanelType::Stele, shape, anchor});
    }
}

void Painting::DeletePanel(int index, PanelType type) {
    if (const TileRule* rule = FindTileRule(type)) {
        TakeTile(cells[index], *rule);
        SaveCopyData(index);
    }
}

void Painting::SetDropDir(int index, DROP_DIR direction) {
    if (!Contains(cells[index].arrows, direction)) {
        cells[index].arrows.push_back(direction);
    }
    SaveCopyData(index);
}

void Painting::DeleteDropDir(int index) {
    cells[index].arrows.clear();
    SaveCopyData(index);
}

void Painting::SetEtc(int index) {
    cells[index].hasFocus = true;
    SaveCopyData(index);
}

void Painting::DeleteEtc(int index) {
    cells[index].hasFocus = false;
    SaveCopyData(index);
}

void Painting::JoinBelt(std::span<const int> path) {
    ConveyerBeltSetting(cells, path);
    SaveBelts();
}

bool Painting::TurnWheel(int index, int notches, bool isControl) {
    std::optional<PanelData>& top = cells[index].Layer(PanelSort::Top);
    if (isControl && top && IsWarpTile(top->paneltype)) {
        top->value = std::max(top->value + notches, 0);
        SaveCopyData(index);
        return true;
    }

    if (!isControl && cells[index].Has(PanelType::ConveyerBelt)) {
        TurnBeltEnd(cells, index, notches);
        SaveBelts();
        return true;
    }
    return false;
}

void Painting::SaveCopyData(int index) {
    WriteCell(cells[index], CCS, index);
}

/// A change to one belt cell may reach its other end, or another belt's number.
void Painting::SaveBelts() {
    for (int index = 0; index < kCellCount; ++index) {
        if (cells[index].Has(PanelType::ConveyerBelt)) {
            SaveCopyData(index);
        }
    }
}

std::vector<int> GetSteleBoads(int anchor, SteleType shape) {
    const Point size = SizeOf(shape);

    std::vector<int> footprint;
    for (int part = 0; part < size.x * size.y; ++part) {
        const Point cell = Point::OfIndex(anchor) + Point{part % size.x, part / size.x};
        if (!cell.IsOnField()) {
            return {};
        }
        footprint.push_back(cell.Index());
    }
    return footprint;
}

void SettleGravity(Stage& stage) {
    stage.isUseGravity = std::ranges::any_of(stage.DropDirs, [](const std::vector<DROP_DIR>& directions) {
        return std::ranges::any_of(directions, [](DROP_DIR direction) { return direction != DROP_DIR::U; });
    });
    if (stage.isUseGravity) {
        return;
    }

    stage.DropDirs.assign(kCellCount, {DROP_DIR::U});
    for (const SpawnLinePair& lines : kSpawnLinePairs) {
        stage.*lines.byRow = kEveryLine;
    }
}

Stage BlankStage() {
    Stage stage;
    stage.panels.fill({{{PanelType::Default_Full}}});
    stage.items.fill(kRandomPlainPiece.items);
    stage.colors.fill(kRandomPlainPiece.colors);
    stage.appearColor.fill(true);
    stage.defaultSpawnLine = stage.foodSpawnLine = stage.SpiralSpawnLine = kEveryLine;
    stage.DonutSpawnLine = stage.TimeBombSpawnLine = kEveryLine;
    return stage;
}

} // namespace plum
