#include "match3/pieces/abilities/ability_manager.h"

#include "boards/decoration.h"
#include "engine/scene/binding.h"
#include "match3/pieces/abilities/cell_hits.h"
#include "match3/pieces/items/item.h"

namespace plum {

REGISTER_COMPONENT(AbilityManager);

AbilityManager::Rings AbilityManager::RingsAround(Board* board, int count) {
    Rings rings;
    for (int distance = 1; distance <= count; ++distance) {
        rings.push_back(board->GetBoardAround(distance, true));
    }
    return rings;
}

void AbilityManager::HitRing(const std::vector<Board*>& ring, const Board* source, ItemType type) {
    for (Board* cell : ring) {
        Guarded("blast", [&] {
            AreaHit(cell, type);
            if (source->m_IsJamBoard) {
                cell->JamPanelCreate();
            }
        });
    }
}

Routine AbilityManager::Wave(Rings rings, Board* source, ItemType type, float pause) {
    for (const std::vector<Board*>& ring : rings) {
        HitRing(ring, source, type);
        co_await Seconds(pause);
    }
}

void AbilityManager::RemovePair(SwappedPair pair) {
    // The piece that fired is already bursting, so only its partner is removed here.
    pair.touched->CombineBrust(ItemType::None);
    pair.target->CombineBrust(ItemType::None);
}

Routine AbilityManager::Co_Shake(float power) {
    constexpr int kFrames = 6;
    constexpr float kLeast = 0.02f;

    if (!ShowsDecoration()) {
        co_return;
    }

    for (int frame = 0; frame < kFrames; ++frame) {
        SetPieceShake(RandomJolt(kLeast, power));
        co_await NextFrame();
    }
    SetPieceShake(Vec2(0));
}

} // namespace plum
