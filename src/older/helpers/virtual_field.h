#pragma once

#include "match3/engine/cells/board.h"

namespace plum {

/// Predicts where pieces would fall, without moving the real ones. No rule uses it.
class VirtualField {
public:
    explicit VirtualField(const Cells& field);

    /// Resets the cell's plan to its real piece, and returns the pieces created for the plan to the pool.
    void VirtualItemReset(const Board* cell);
    /// A piece made for the cell, but not placed.
    Item* VirtualCreateItem(Board* cell, ItemType type, ColorType color);

    Item* VirtualItem(const Board* cell) const { return plans[cell->Index()].item; }

    /// Plans a piece for every empty cell of the chain that ends in `cell`.
    void VirtualMyGravityDropItemRow(Board* cell);
    /// Gives the cell the nearest planned piece upstream that may fall.
    void VirtualDropItem(const Board* cell);
    /// Appends the cells beyond `cell` whose planned pieces continue a run of `color`, and gives their
    /// number.
    int VirtualFindMatches_Dir_Recursive(const Board* cell, ColorType color, SQR_DIR dir, Cells& run) const;

private:
    struct Plan {
        Item* item = nullptr;
        std::vector<Item*> VirtualCreateItems;
    };

    std::array<Plan, kCellCount> plans;
};

} // namespace plum
