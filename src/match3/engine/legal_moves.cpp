/*
 * Tests swaps without carrying them out, by asking what a piece would meet in the neighbouring
 * cell. IsPossibleMatch only counts, GetPossibleMatch also collects the cells, and both accept
 * null for a side without a neighbour. GetCanSwitching builds on these tests.
 */
#include "match3/engine/legal_moves.h"

namespace plum {

namespace {

constexpr std::array kStraightSides{SQR_DIR::TOP, SQR_DIR::BOTTOM, SQR_DIR::LEFT, SQR_DIR::RIGHT};

} // namespace

bool IsPossibleMatch(const Board* cell, ColorType color, SQR_DIR exception) {
    if (!cell || !cell->IsNowItemSwitch()) {
        return false;
    }

    const auto run = [=](SQR_DIR side) {
        // The incoming piece leaves that side, so nothing there can join its line.
        return side == exception ? 0 : cell->FindMatches_Dir_Recursive(color, side);
    };
    // Two others are enough, as the incoming piece is the third. One left and one right make a
    // line, but one left and one above do not.
    return run(SQR_DIR::LEFT) + run(SQR_DIR::RIGHT) > 1 || run(SQR_DIR::TOP) + run(SQR_DIR::BOTTOM) > 1;
}

Cells GetPossibleMatch(const Board* cell, ColorType color, SQR_DIR exception) {
    Cells lines;
    if (!cell || !cell->IsNowItemSwitch()) {
        return lines;
    }

    for (const SQR_DIR axis : {SQR_DIR::LEFT, SQR_DIR::TOP}) {
        Cells run;
        for (const SQR_DIR side : {axis, Opposite(axis)}) {
            if (side != exception) {
                cell->FindMatches_Dir_Recursive(color, side, &run);
            }
        }
        // Each axis is judged alone, so a crossing returns both lines and a short run is dropped.
        if (run.size() >= 2) {
            lines.insert(lines.end(), run.begin(), run.end());
        }
    }
    return lines;
}

bool IsPossibleCombin(const Board* first, const Board* second) {
    if (!first || !second || !first->IsNowItemSwitch() || !second->IsNowItemSwitch()) {
        return false;
    }
    // Either piece may be the one that knows the combination, so both are asked.
    return first->Piece()->CheckCombine(second->Piece()->m_ItemType) ||
           second->Piece()->CheckCombine(first->Piece()->m_ItemType);
}

Cells GetCanSwitching(const Board* cell) {
    Cells partners;
    if (!cell->IsNowItemSwitch()) {
        return partners;
    }

    for (const SQR_DIR side : kStraightSides) {
        // Only this cell's piece is tried in the neighbour's place. A line that just the
        // neighbour's piece would make is not found from here.
        if (cell->IsNowItemMatch() &&
            IsPossibleMatch(cell->At(side), cell->Piece()->m_Color, Opposite(side))) {
            partners.push_back(cell->At(side));
        }
    }
    if (!partners.empty()) {
        return partners;
    }

    for (const SQR_DIR side : kStraightSides) {
        if (IsPossibleCombin(cell, cell->At(side))) {
            partners.push_back(cell->At(side));
        }
    }
    return partners;
}

} // namespace plum
