#pragma once

#include "match3/pieces/tiles/panel.h"
#include "match3/stage/stage_record.h"

namespace plum {

class Item;

/// An earlier format of a belt's data. No rule reads it.
struct ConveyerData {
    ConveyerBeltType conveyertype = ConveyerBeltType::Start;

    FIELDS(ConveyerData, conveyertype);
};

/// One cell of a conveyor belt. After every move all belt cells lift their pieces, then each takes the piece
/// of the cell before it; the piece that leaves the end of a chain comes back at its start.
class ConveyerBeltPanel : public Panel {
public:
    /// Units a second.
    static constexpr float ConveyerBeltSpeed = 1.2f;

    void Init(Board* board, PanelType type, int def, int val, const std::string& addInfo) override;

    /// Lifts the cell's piece.
    void ConveyerBeltInItSetting();
    /// `complete` runs once all that moves in this cell has arrived.
    void ConveyerBeltMove(Completion complete);

    void ConveyerBeltStop() { SetArrow(false); }

    void SetArrow(bool on);

    ConveyerBeltInfo m_ConveyerBeltInfo;
    /// For the start of a chain: the cell at its end.
    Board* EndBoard = nullptr;
    bool isStraight = true;

private:
    void ShowShape();
    void ShowGate();
    Routine Move(Completion complete);
    Item* TakeIncomingPiece();
    void Carry(Item* piece, Vec3 to);
};

} // namespace plum
