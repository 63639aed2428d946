// How a cell finds the lines and squares that its piece is part of.

#include "match3/engine/cells/board.h"

#include "engine/base/lists.h"

namespace plum {

namespace {

/// The three other cells of a 2 x 2 block.
struct Square {
    SQR_DIR vertical;
    SQR_DIR side;
    SQR_DIR diagonal;
};

constexpr std::array<Square, 4> kSquares{{
    {SQR_DIR::TOP, SQR_DIR::LEFT, SQR_DIR::TOPLEFT},
    {SQR_DIR::TOP, SQR_DIR::RIGHT, SQR_DIR::TOPRIGHT},
    {SQR_DIR::BOTTOM, SQR_DIR::LEFT, SQR_DIR::BOTTOMLEFT},
    {SQR_DIR::BOTTOM, SQR_DIR::RIGHT, SQR_DIR::BOTTOMRIGHT},
}};

} // namespace

// This tests the neighbour in the given direction and not the cell itself. Pieces that are
// bursting or still falling do not count.
bool Board::CheckColorMatch(ColorType color, SQR_DIR dir) const {
    const Board* cell = At(dir);
    return cell && cell->IsNowItemMatch() && cell->m_Item->m_Color == color && !cell->m_ItemBrusting &&
           !cell->m_DropAnim;
}

// The count leaves out the starting cell, so two equal neighbours in a row give 2. Without a run
// the cells are counted but not collected.
int Board::FindMatches_Dir_Recursive(ColorType color, SQR_DIR dir, Cells* run) const {
    int length = 0;
    for (const Board* cell = this; cell->CheckColorMatch(color, dir); cell = cell->At(dir)) {
        ++length;
        if (run) {
            run->push_back(cell->At(dir));
        }
    }
    return length;
}

/// Appends the matching cells on both sides of this one, unless there are fewer than `atLeast`.
void Board::FindLine(Cells& line, SQR_DIR firstSide, int atLeast) const {
    // The old size is remembered so that a line that is too short can be taken back without losing
    // what the caller collected earlier. One match on each side gives 2, which with this cell
    // makes a line of three.
    const size_t before = line.size();
    const int length = FindMatches_Dir_Recursive(m_Item->m_Color, firstSide, &line) +
                       FindMatches_Dir_Recursive(m_Item->m_Color, Opposite(firstSide), &line);
    if (length < atLeast) {
        line.resize(before);
    }
}

void Board::FindMatchesHorizontal(Cells& line) const {
    line.clear();
    FindLine(line, SQR_DIR::LEFT, 2);
}

void Board::FindMatchesVertical(Cells& line) const {
    line.clear();
    FindLine(line, SQR_DIR::TOP, 2);
}

void Board::FindMatchesSquare(Cells& square) const {
    square.clear();
    const ColorType color = m_Item->m_Color;
    for (const auto& [vertical, side, diagonal] : kSquares) {
        if (CheckColorMatch(color, vertical) && CheckColorMatch(color, side) &&
            CheckColorMatch(color, diagonal)) {
            // The first complete block in the order of kSquares is taken, even if the cell belongs
            // to several.
            square = {At(vertical), At(side), At(diagonal)};
            return;
        }
    }
}

// The list leaves out this cell. It is a member that the next call on the same cell overwrites, so
// a caller that needs it longer must copy it.
const Cells& Board::FindMatchesAround(int matches) {
    MatchItemList.clear();
    if (!IsItemMatch()) {
        return MatchItemList;
    }

    FindLine(MatchItemList, SQR_DIR::LEFT, matches);
    FindLine(MatchItemList, SQR_DIR::TOP, matches);

    Cells square;
    FindMatchesSquare(square);
    for (Board* cell : square) {
        // A cell of the square can also lie in one of the lines, and must be listed once.
        if (!Contains(MatchItemList, cell)) {
            MatchItemList.push_back(cell);
        }
    }
    return MatchItemList;
}

bool Board::WouldMatchAfterSwap(Board* other) {
    // The pieces really change places for the test, because the search reads them from the cells.
    // Both cells must hold a piece, and the second swap has to run before returning.
    SwapPieceWith(other);
    const bool matches = !FindMatchesAround().empty() || !other->FindMatchesAround().empty();
    SwapPieceWith(other);
    return matches;
}

} // namespace plum
