/*
 * Gives a cell its place in the level and works out which cells lie around it, where its pieces
 * come from and which cells it supplies. Init stores the neighbours first; the line walks and
 * feeder lookups then follow those pointers, while the square lookups ask the match manager by
 * coordinates. The stage supplies the possible drop sides, and SetDrop_Dir picks one as the
 * current feeder, on which the drop vectors, the cells beside the feeder and GetDropBoard depend.
 * A warp exit replaces that feeder with the warp's entry.
 */
#include "match3/engine/cells/board.h"

#include "engine/base/lists.h"
#include "engine/base/random.h"
#include "engine/scene/binding.h"
#include "match3/engine/match_manager.h"
#include "match3/stage/stage_record.h"

namespace plum {

REGISTER_COMPONENT(Board);

namespace {

/// The side that is on the left when looking from a cell towards its feeder.
SQR_DIR LeftOfFeeder(DROP_DIR side) {
    // The view is turned with the feeder: for a cell fed from below, one looks down, so left is
    // the field's right side.
    switch (side) {
    case DROP_DIR::U: return SQR_DIR::LEFT;
    case DROP_DIR::D: return SQR_DIR::RIGHT;
    case DROP_DIR::L: return SQR_DIR::BOTTOM;
    default: return SQR_DIR::TOP;
    }
}

} // namespace

void Board::Init(int x, int y, Stage& stage) {
    MatchMgr = Level().match;
    m_CSD = &stage;
    X = x;
    Y = y;
    Owner()->name = fmt::format("Cell{}{}", x, y);
    // Rows count downwards while scene y points up, so y is negated: cell (2, 3) sits at 2 and -3
    // cell sizes.
    Owner()->position = {kCellSize * x, -kCellSize * y, 0};

    // Starts at 1, so entry 0 stays null. It must run before ReadDropDirections, which reads the
    // feeders from this array.
    for (size_t side = 1; side < neighbours.size(); ++side) {
        const Point beside = Point{x, y} + StepOf(static_cast<SQR_DIR>(side));
        neighbours[side] = MatchMgr->GetBoard(beside.x, beside.y);
    }
    ReadDropDirections();

    // Stopped before the piece and tiles go, because a burst routine that resumed after its wait
    // would still work on the old piece.
    StopAllRoutines();
    ItemDestroy();
    PanelDestroy();
    CoveyerItem = nullptr;
    m_FoodArrive = nullptr;
    m_PieceCreator = nullptr;
    m_WarpOutBoard = m_WarpInBoard = nullptr;
    m_IsWarpInBoard = m_IsWarpOutBoard = m_IsCreatorEmpty = m_IsConveyerBeltBoard = false;
    m_IsCakeBoard = m_IsJamBoard = m_IsRingBoard = false;

    m_NextItemType = ItemType::None;
    m_isMatchBrust = m_ItemBrusting = m_PanelBrusting = m_MatchingCheck = false;
    m_PanelBrusting_Ctn.Reset();
    score = {};
    Side_Dir = RulesRandom().Chance(0.5f) ? SQR_DIR::TOPLEFT : SQR_DIR::TOPRIGHT;
}

void Board::ReadDropDirections() {
    PossibleDrop_Dirs = m_CSD->DropSidesOf(Index());
    isListDrop = m_CSD->IsListDrop(Index());

    feeders.clear();
    for (const DROP_DIR side : PossibleDrop_Dirs) {
        feeders.push_back(At(side));
    }
    // The first listed side becomes the current one, so the stage must give at least one side per
    // cell.
    SetDrop_Dir(PossibleDrop_Dirs.front());
}

Vec3 Board::GetBoardPos() const {
    return Owner()->WorldPosition();
}

Cells Board::GetBoardDir(SQR_DIR dir, int limit) {
    Cells line;
    // This cell counts towards the limit: a limit of 3 gives this cell and up to two beyond it.
    for (Board* cell = this; cell && (limit <= 0 || std::ssize(line) < limit); cell = cell->At(dir)) {
        line.push_back(cell);
    }
    return line;
}

Cells Board::GetBoardAround(int range, bool onlyBoundary) const {
    return CellsOfSquare(range, 0, onlyBoundary);
}

Cells Board::GetBoardAround2X2(int range, bool onlyBoundary) const {
    return CellsOfSquare(range, 1, onlyBoundary);
}

Cells Board::CellsOfSquare(int range, int extra, bool onlyBoundary) const {
    // For cell (4, 4) and range 1, the square runs from 3 to 5, nine cells or eight on the ring.
    // With extra 1 it runs from 3 to 6, sixteen cells or twelve on the ring. Positions without a
    // cell are skipped.
    const Point first{X - range, Y - range};
    const Point last{X + range + extra, Y + range + extra};

    Cells square;
    for (int y = first.y; y <= last.y; ++y) {
        for (int x = first.x; x <= last.x; ++x) {
            const bool onBoundary = x == first.x || x == last.x || y == first.y || y == last.y;
            Board* cell = MatchMgr->GetBoard(x, y);
            if (cell && (onBoundary || !onlyBoundary)) {
                square.push_back(cell);
            }
        }
    }
    return square;
}

void Board::SetDrop_Dir(DROP_DIR side) {
    // A side that is not possible here is ignored, and the old side and feeder stay together.
    if (Contains(PossibleDrop_Dirs, side)) {
        dropDir = side;
        feeder = At(side);
    }
}

Board* Board::DropLeft() const {
    return feeder ? feeder->At(LeftOfFeeder(dropDir)) : nullptr;
}

Board* Board::DropRight() const {
    return feeder ? feeder->At(Opposite(LeftOfFeeder(dropDir))) : nullptr;
}

bool Board::IsFedBy(const Board* source) const {
    return Contains(feeders, source);
}

Cells Board::DropReference() const {
    Cells fed;
    for (Board* cell : {Top(), Bottom(), Right(), Left()}) {
        // IsFedBy looks at all possible feeders, so a cell that currently draws from another side
        // is included too.
        if (cell && cell->IsFedBy(this) && !cell->IsPanelFixed() && !IsPanelFixed()) {
            fed.push_back(cell);
        }
    }
    return fed;
}

Cells Board::GravityReference() const {
    Cells fed;
    for (Board* cell : {Top(), Bottom(), Right(), Left()}) {
        if (cell && cell->IsFedBy(this) && !cell->m_IsCreatorEmpty) {
            fed.push_back(cell);
        }
    }
    return fed;
}

Vec3 Board::GetDropVector() const {
    const Point step = StepOf(dropDir);
    return {step.x, -step.y, 0};
}

Vec3 Board::GetWarpDropVector() const {
    return GetDropVector() * -kCellSize + Vec3(0, 0, kWarpDepth);
}

Board* Board::GetTopBoard() const {
    if (m_IsWarpOutBoard) {
        return m_WarpInBoard;
    }

    Board* cell = Top();
    while (cell && cell->IsGap()) {
        cell = cell->Top();
    }
    return cell;
}

Board* Board::GetDropBoard() const {
    if (m_IsWarpOutBoard) {
        return m_WarpInBoard;
    }

    // The steps are counted because gaps may feed each other in a circle.
    Board* cell = feeder;
    // When the count runs out, the walk ends on whatever cell it has reached, which may be a gap.
    for (int steps = 0; cell && cell->IsGap() && steps < kCellCount; ++steps) {
        // The walk also stops on a gap whose own feeder can draw from several sides, so the result
        // may be that gap.
        if (cell->feeder && cell->feeder->HasSeveralFeeders()) {
            break;
        }
        cell = cell->feeder;
    }
    return cell;
}

CellReservation Board::HoldPieceInPlace() {
    return {this, CellReservation::Scope::Moving};
}

CellReservation Board::ReservePiece() {
    return {this, CellReservation::Scope::Piece};
}

CellReservation Board::ReservePieceAndTiles() {
    return {this, CellReservation::Scope::PieceAndTiles};
}

bool Board::IsOutOfWarps() const {
    // Needs a piece in the cell. With two warp entries on the field, a piece that has passed two
    // warps is held at the next entry.
    return m_Item->m_WarpPassCount >= Lists().m_WarpCount;
}

} // namespace plum
