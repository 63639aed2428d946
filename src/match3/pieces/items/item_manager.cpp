/*
 * Takes pieces from the pool and decides when six special kinds may enter. Each question goes
 * through `Ask`, which compares the level's limits with the live count and the kind's gate, and
 * books a yes at once through `ItemCreateApply`. `IntervalApply` then closes the move for all
 * gates, so it has to run once a move. `Init` clears the counters for a new level.
 */
#include "match3/pieces/items/item_manager.h"

#include "boards/decoration.h"
#include "engine/scene/binding.h"
#include "match3/engine/match_manager.h"
#include "match3/pieces/catalogue.h"
#include "match3/pieces/items/item.h"
#include "match3/pieces/object_pool.h"
#include "match3/stage/stage_data.h"

namespace plum {

REGISTER_COMPONENT(ItemManager);

namespace {

// `gates` runs parallel to the table of `SpawnGates`, so `gate` must point into that table and not
// to a copy.
size_t IndexOf(const SpawnGateFields* gate) {
    return static_cast<size_t>(gate - SpawnGates().data());
}

} // namespace

void ItemManager::OnStart() {
    for (const ItemType type : EnumValues<ItemType>()) {
        if (const PieceKind* kind = FindPieceKind(type); kind && ShowsDecoration()) {
            Level().pool->Prepare(kind->prefab, kind->prepared);
        }
    }
}

void ItemManager::Init() {
    for (Gate& gate : gates) {
        gate.interval = 0;
        gate.spawnCnt = 0;
    }

    if (!tablesLoaded) {
        const std::optional<MysteryData> mystery = DataManager::LoadMysteryData();
        const std::optional<S_TreeData> tree = DataManager::LoadSTreeData();
        m_MysteryData = mystery.value_or(MysteryData());
        m_S_TreeData = tree.value_or(S_TreeData());
        // If either table fails to load, both are read again at the next `Init`.
        tablesLoaded = mystery && tree;
    }
}

Item* ItemManager::CreateItem(ItemType type) {
    const PieceKind* kind = FindPieceKind(type);
    return kind ? Level().pool->GetObject<Item>(kind->prefab, Level().match->GameField) : nullptr;
}

void ItemManager::Init_ObjectPool_Item() {
    Level().pool->Restore_Obj(FindPieceKind(ItemType::Normal)->prefab);
}

bool ItemManager::IsCreateSpiral(const Board* cell, bool istop) {
    return Ask(ItemType::Spiral, cell, istop);
}

bool ItemManager::IsCreateDonut(const Board* cell) {
    return Ask(ItemType::Donut, cell, true);
}

bool ItemManager::IsCreateTimeBomb(const Board* cell, bool istop) {
    return Ask(ItemType::TimeBomb, cell, istop);
}

bool ItemManager::IsCreateMystery(const Board* cell) {
    return Ask(ItemType::Mystery, cell, true);
}

bool ItemManager::IsCreateChameleon(const Board* cell) {
    return Ask(ItemType::Chameleon, cell, true);
}

bool ItemManager::IsCreateKey(const Board* cell, bool istop) {
    // Without a bottle the gate is not asked, so no spawn is booked.
    return !Board::Lists().m_ListBottlePanel.empty() && Ask(ItemType::Key, cell, istop);
}

bool ItemManager::Ask(ItemType type, const Board* cell, bool istop) {
    const SpawnGateFields* limits = FindSpawnGate(type);
    const Stage& stage = *cell->m_CSD;
    if (istop && !(stage.*limits->columns)[cell->X]) {
        return false;
    }

    const Gate& gate = gates[IndexOf(limits)];
    const int live = LiveCount(type);
    // A spawn does not reset `interval` until the move ends, so several pieces can enter in one
    // move.
    if (live >= stage.*limits->maxExist || gate.interval < stage.*limits->interval) {
        return false;
    }
    // The minimum overrides the quota: with a minimum of 2 and a quota of 1, a second piece may
    // enter in the same move while only one is live, but a third may not.
    if (live >= stage.*limits->minExist && gate.spawnCnt >= stage.*limits->spawnCnt) {
        return false;
    }

    const bool spawnsInBonusTime = type == ItemType::Spiral || type == ItemType::Donut;
    if (!spawnsInBonusTime && Level().match->m_MatchState == MatchState::BonusTime) {
        return false;
    }

    ItemCreateApply(type);
    return true;
}

void ItemManager::ItemCreateApply(ItemType type) {
    if (const SpawnGateFields* limits = FindSpawnGate(type)) {
        Gate& gate = gates[IndexOf(limits)];
        gate.create = true;
        ++gate.spawnCnt;
    }
}

void ItemManager::IntervalApply() {
    for (Gate& gate : gates) {
        if (gate.create) {
            // The reset and the increment below leave 1 after a move with a spawn. With a limit of
            // 2, the kind sits out one move and may enter in the next.
            gate = {};
        }
        ++gate.interval;
    }
}

} // namespace plum
