/*
 * Sets busy flags on a cell at construction and clears the same ones on release.
 */
#include "match3/engine/cells/cell_reservation.h"

#include "match3/engine/cells/board.h"

namespace plum {

CellReservation::CellReservation(Board* reserved, Scope marks) : cell(reserved), scope(marks) {
    SetMarks(true);
}

CellReservation::~CellReservation() {
    Release();
}

void CellReservation::Release() {
    if (cell) {
        SetMarks(false);
        // The null pointer records that the marks are gone, so the destructor leaves flags alone
        // after an explicit release.
        cell = nullptr;
    }
}

void CellReservation::SetMarks(bool on) const {
    cell->m_DropAnim = on;
    if (scope >= Scope::Piece) {
        cell->m_ItemBrusting = on;
    }
    if (scope >= Scope::PieceAndTiles) {
        cell->m_PanelBrusting = on;
    }
}

} // namespace plum
