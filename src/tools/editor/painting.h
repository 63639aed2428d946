#pragma once

#include "tools/editor/cell_record.h"

#include <span>

namespace plum {

/// The rules of painting a stage. It keeps the 81 cells, and writes each into the stage as soon as it
/// changes. It knows nothing of the screen or of the mouse. Cells are named by their index.
class Painting {
public:
    explicit Painting(Stage& stage) : CCS(stage) { ReadCells(); }

    /// Starts again from what the stage holds.
    void ReadCells();

    const CellRecords& Cells() const { return cells; }

    /// Only where the cell has tiles, and all of them allow a piece.
    void SetItem(int index, ItemData piece);
    /// Leaves a plain piece of a random colour, unless `leaveEmpty`.
    void DeleteItem(int index, bool leaveEmpty);

    /// Places a tile. A cake, a jewel tree or a stele gets its top left corner here.
    void SetPanel_Click(int index, PanelType type, int defence);
    /// Empties the layer of `type`, whatever it holds. A floor gives way to a hole, and the other way round.
    void DeletePanel(int index, PanelType type);

    /// Adds an arrow to those that the cell has.
    void SetDropDir(int index, DROP_DIR direction);
    /// Removes them all.
    void DeleteDropDir(int index);

    /// The focus mark.
    void SetEtc(int index);
    void DeleteEtc(int index);

    /// Makes one belt of cells that have belt tiles, in this order.
    void JoinBelt(std::span<const int> path);
    /// With Control the wheel changes a warp's number; without, it turns the end of a belt. Says whether the
    /// cell has such a thing.
    bool TurnWheel(int index, int notches, bool isControl);

    /// Writes one cell into the stage.
    void SaveCopyData(int index);

private:
    void SetPanel(int index, const PanelData& tile);
    void SetQuarters(int anchor, PanelType first, int defence);
    void SetStele(int anchor, int shape);
    void SaveBelts();

    Stage& CCS;
    CellRecords cells;
};

/// The cells of a stele with its top left corner at `anchor`; none when it does not fit on the field.
std::vector<int> GetSteleBoads(int anchor, SteleType shape);

/// Sets `isUseGravity` by the drop directions. A stage where all falls down has no spawn lines by row.
void SettleGravity(Stage& stage);

/// A full board of random pieces, without goals or moves.
Stage BlankStage();

} // namespace plum
