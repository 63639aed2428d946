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
    /// At every level set-up.
    void Init();

    /// An active piece under the game field, for the caller to `Init`; null for a kind that is no piece.
    Item* CreateItem(ItemType type);
    /// Returns all plain pieces to the pool.
    void Init_ObjectPool_Item();

    // The spawn gates. A yes books the spawn, so the caller must make the piece. `istop` is false below a
    // creator tile, where the spawn columns do not count.

    bool IsCreateSpiral(const Board* cell, bool istop);
    bool IsCreateDonut(const Board* cell);
    bool IsCreateTimeBomb(const Board* cell, bool istop);
    bool IsCreateMystery(const Board* cell);
    bool IsCreateChameleon(const Board* cell);
    bool IsCreateKey(const Board* cell, bool istop);

    /// Advances all six gates by one move.
    void IntervalApply();
    /// Books one spawn of a gated kind by hand.
    void ItemCreateApply(ItemType type);

    /// Read at the first `Init`. A table that cannot be read is all zeros, which draws plain pieces.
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
