#pragma once

#include "core/singleton.h"
#include "match3/engine/level_member.h"
#include "match3/stage/stage_record.h"

#include <array>

namespace plum {

class Board;
class Item;

/// Makes pieces, and decides whether an obstacle or a key may enter in place of an ordinary piece.
class ItemManager : public OptionalSingleton<ItemManager>, public LevelMember {
public:
    /// Called whenever a level starts.
    void Init();

    /// An active piece under the game field, which the caller must `Init`. Null for an unknown kind.
    Item* CreateItem(ItemType type);
    /// Returns all plain pieces to the pool.
    void Init_ObjectPool_Item();

    // The spawn gates, which limit how often a kind enters. True counts as a spawn, so the caller must create
    // the piece. `istop` is false below a creator tile, where the level's spawn columns do not apply.

    bool IsCreateSpiral(const Board* cell, bool istop);
    bool IsCreateDonut(const Board* cell);
    bool IsCreateTimeBomb(const Board* cell, bool istop);
    bool IsCreateMystery(const Board* cell);
    bool IsCreateChameleon(const Board* cell);
    bool IsCreateKey(const Board* cell, bool istop);

    /// Advances all six gates by one move.
    void IntervalApply();
    /// Counts one spawn of that kind without asking its gate.
    void ItemCreateApply(ItemType type);

    /// Loaded at the first `Init`. A table that cannot be read is all zeros, and then gives plain pieces.
    MysteryData m_MysteryData;
    S_TreeData m_S_TreeData;

private:
    struct Gate {
        /// Moves since the last one that spawned.
        int interval = 0;
        /// Spawns since the last move.
        int spawnCnt = 0;
        bool create = false;
    };

    void OnStart() override;
    bool Ask(ItemType type, const Board* cell, bool istop);

    std::array<Gate, 6> gates;
    bool tablesLoaded = false;
};

} // namespace plum
