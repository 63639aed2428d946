#pragma once

#include "engine/base/ref.h"

namespace plum {

class Board;

/// Keeps busy marks set on a cell until it is released or destroyed. Keep it as a local of a routine:
///
///     const CellReservation reserved = cell->ReservePiece();
///
/// The marks are flags, not counts: the first release clears them for everybody.
class [[nodiscard]] CellReservation {
public:
    CellReservation(CellReservation&& other) noexcept = default;
    ~CellReservation();

    /// Releasing twice is harmless.
    void Release();

private:
    friend class Board;

    /// Each scope includes the ones before it.
    enum class Scope {
        Moving,
        Piece,
        PieceAndTiles
    };

    CellReservation(Board* reserved, Scope marks);
    void SetMarks(bool on) const;

    Ref<Board> cell;
    Scope scope;
};

} // namespace plum
