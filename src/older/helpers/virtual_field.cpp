/*
 * Keeps a planned piece for each cell and moves these plans along the drop chains while the real
 * pieces stay put. A plan starts from the cell's real piece. Filling a chain walks upstream from
 * its end and pulls planned pieces down, and the run search then reads the resulting plan.
 */
#include "older/helpers/virtual_field.h"

#include <algorithm>

namespace plum {

VirtualField::VirtualField(const Cells& field) {
    for (const Board* cell : field) {
        VirtualItemReset(cell);
    }
}

void VirtualField::VirtualItemReset(const Board* cell) {
    Plan& plan = plans[cell->Index()];
    // Must come before the assignment below, which discards the list of created pieces.
    std::ranges::for_each(plan.VirtualCreateItems, &Item::Destroy);
    plan = {cell->Piece()};
}

Item* VirtualField::VirtualCreateItem(Board* cell, ItemType type, ColorType color) {
    // Listed so that the next reset destroys it; the cell's planned piece stays as it was.
    return plans[cell->Index()].VirtualCreateItems.emplace_back(cell->CreateItem(type, color));
}

// The loops below count their steps because feeders may form a circle.

void VirtualField::VirtualMyGravityDropItemRow(Board* cell) {
    for (int steps = 0; cell && !cell->IsPanelFixed() && cell->m_DefaultPanel && steps < kCellCount;
         ++steps) {
        // Read before ChangeDropDir, so that call cannot alter the path of this walk.
        Board* next = cell->RealDrop();
        const bool isEmpty = cell->IsPanelItemExist() && !VirtualItem(cell);
        // A filled cell where several feeders meet ends the walk.
        if (cell->HasSeveralFeeders() && !isEmpty) {
            return;
        }

        if (isEmpty) {
            cell->ChangeDropDir();
            VirtualDropItem(cell);
        }
        cell = next;
    }
}

void VirtualField::VirtualDropItem(const Board* cell) {
    if (cell->m_WarpInBoard && cell->m_WarpInBoard->IsNowItemDrop()) {
        return;
    }

    // The first food exit met, starting with the cell itself.
    const Board* exit = cell->m_FoodArrive ? cell : nullptr;
    const Board* source = cell->RealDrop();
    for (int steps = 0; source && !source->isCreator() && steps < kCellCount; ++steps) {
        exit = !exit && source->m_FoodArrive ? source : exit;
        Item*& planned = plans[source->Index()].item;
        // Food is not pulled past an exit, nor off the exit it stands on, unless that exit is the
        // cell being filled.
        const bool staysAtExit = planned && IsFood(planned->m_ItemType) && exit && exit != cell;
        if (planned && !staysAtExit && source->IsNowItemDrop()) {
            // Taking the piece leaves its source empty, so the walk can fill that cell when it
            // gets there.
            plans[cell->Index()].item = std::exchange(planned, nullptr);
            return;
        }
        source = source->RealDrop();
    }
}

int VirtualField::VirtualFindMatches_Dir_Recursive(const Board* cell, ColorType color, SQR_DIR dir,
                                                   Cells& run) const {
    int length = 0;
    // The length grows only after a cell is accepted: two red pieces and then a blue one give 2
    // for red. The starting cell is not counted.
    for (Board* next = cell->At(dir); next; next = next->At(dir), ++length) {
        const Item* planned = VirtualItem(next);
        if (!planned || !planned->Match || planned->m_Color != color || !next->IsPanelItemMatch() ||
            next->IsPieceBursting() || next->IsPieceMoving()) {
            break;
        }
        run.push_back(next);
    }
    return length;
}

} // namespace plum
