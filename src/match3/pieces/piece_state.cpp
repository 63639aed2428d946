/*
 * Keeps the touch gesture and the live counts that the pieces of one level share, and answers how
 * many pieces of a kind are active.
 */
#include "match3/pieces/piece_state.h"

#include "match3/engine/per_level.h"

namespace plum {

int* LiveCounts::Of(ItemType type) {
    switch (type) {
    case ItemType::Donut: return &donuts;
    case ItemType::Spiral: return &spirals;
    case ItemType::TimeBomb: return &timeBombs;
    case ItemType::Mystery: return &mysteries;
    case ItemType::Chameleon: return &chameleons;
    case ItemType::JellyBear: return &jellyBears;
    case ItemType::Key: return &keys;
    // The tile counters for ice cream are not reachable from here, because no item type leads to
    // them.
    default: return IsFood(type) ? &foods : nullptr;
    }
}

// The counts, the listeners and the level's other flags stay as they are.
void PieceState::ResetTouches() {
    Swap_A = nullptr;
    Swap_B = nullptr;
    SwitchStart = false;
    SwitchingTouch = false;
    m_BrustJellyMon = nullptr;
    JellyMon_Fly.Reset();
}

PieceState& Pieces() {
    return PerLevel<PieceState>();
}

int LiveCount(ItemType type) {
    const int* count = Pieces().live.Of(type);
    return count ? *count : 0;
}

} // namespace plum
