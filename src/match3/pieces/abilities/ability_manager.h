#pragma once

#include "core/singleton.h"
#include "match3/engine/level_member.h"
#include "match3/pieces/piece_state.h"
#include "match3/pieces/swapped_pair.h"
#include "match3/stage/stage_enums.h"

#include <vector>

namespace plum {

class Board;
class RainbowItem;

/// What special pieces, their combinations, boosters, cakes and monsters do to other cells.
///
/// Each `Ability_` call starts a timed routine on this manager and returns at once. A combination is given
/// the `SwappedPair` that caused it. The level waits for an ability because the cells that it hits are busy.
/// Long abilities also call `MatchManager::HoldMatching`.
class AbilityManager : public OptionalSingleton<AbilityManager>, public LevelMember {
public:
    void Ability_LineX(Board* board, ColorType color);
    void Ability_LineY(Board* board, ColorType color);
    void Ability_Cross(Board* board, ColorType color);
    void Ability_LineLine(SwappedPair pair);
    void Ability_CrossLine(SwappedPair pair);

    /// `item` is the piece that glows: the bomb, or the butterfly that carries one.
    void Ability_Bomb(Board* board, Item* item, int range, Completion complete);
    void Ability_BombLine(SwappedPair pair, ColorType color, Completion complete);
    void Ability_BombCross(SwappedPair pair, ColorType color, Completion complete);
    void Ability_BombBomb(SwappedPair pair, int range, Completion complete);

    void Ability_Rainbow(Board* board, Completion complete);
    void Ability_RainbowNormal(SwappedPair pair, Board* board, Completion complete);
    void Ability_RainbowButterfly(SwappedPair pair, Board* board);
    void Ability_RainbowLine(SwappedPair pair, Board* board);
    void Ability_RainbowCross(SwappedPair pair, Board* board);
    void Ability_RainbowBomb(SwappedPair pair, Board* board);
    void Ability_RainbowRainbow(SwappedPair pair, Board* board, Completion complete);

    /// `combine` is the piece whose ability it carries, or `None`.
    void Ability_Butterfly(Board* board, ColorType color, ItemType combine);
    void Ability_ButterflyButterfly(SwappedPair pair);
    void Ability_LineXButterfly(SwappedPair pair);
    void Ability_LineYButterfly(SwappedPair pair);
    void Ability_CrossButterfly(SwappedPair pair);
    void Ability_BombButterfly(SwappedPair pair);

    void Ability_BonusCross(Board* board);
    void Ability_BonusBomb(Board* board);

    /// `board` is the cake's top-left cell.
    void Ability_CakePanel(Board* board, Completion complete);
    void Ability_JellyMon(Board* board, int range, Completion complete);
    /// `partner` is the cell that the ghost was swapped with, or null when it bursts alone.
    void Ability_Ghost(Board* board, Completion complete, Board* partner);

    // The three boosters. These return a routine, which the caller starts.

    Routine Hammer(Board* board, Completion complete);
    Routine CrossBomb(Board* board, Completion complete);
    Routine ColorThunder(Board* board, Completion complete);

    /// Hits one cell after another, starting at `board`. `brustTime` is the pause between hits: 0 means one
    /// frame, and a negative value the usual pause.
    Routine Shot_Dir(Board* board, SQR_DIR dir, bool jam, float brustTime, ItemType type);
    /// The same, with a shorter pause after the first cell.
    Routine BigShot_Dir(Board* board, SQR_DIR dir, bool jam, ItemType type);
    /// Shakes all pieces for six frames.
    Routine Co_Shake(float power);

    /// The seconds from the burst of a bonus bomb to its hits.
    static constexpr float kBonusBombFuse = 0.3f;

    /// The bonus cross's extra delay for each cell.
    float BC_adddelay = 0.03f;

private:
    /// Rings of cells, nearest first.
    using Rings = std::vector<std::vector<Board*>>;

    static Rings RingsAround(Board* board, int count);
    static void HitRing(const std::vector<Board*>& ring, const Board* source, ItemType type);
    static void RemovePair(SwappedPair pair);
    Routine Wave(Rings rings, Board* source, ItemType type, float pause);
    Routine Shot(Board* board, SQR_DIR dir, bool jam, ItemType type, float firstPause, float pause);
    void FireLine(Board* board, ItemType type, std::initializer_list<SQR_DIR> directions);
    Routine SwellAndFlash(Ref<Item> piece, Board* center);
    Routine ColorSweep(Ref<RainbowItem> bomb, Board* board, ColorType color, bool skipBursting);
    void CarryOnButterfly(SwappedPair pair, ItemType carried);
    Routine FlyButterfly(Ref<Item> butterfly, Board* target, ItemType carried, bool jam);

    Routine Co_Ability_Bomb(Board* board, Ref<Item> item, int range, Completion complete);
    Routine Co_Ability_BombShots(SwappedPair pair, bool cross, ColorType color, Completion complete);
    Routine Co_Ability_BombBomb(SwappedPair pair, int range, Completion complete);
    Routine Co_Ability_RainBowColorBrust(Board* board, ColorType color, Completion complete);
    Routine Co_Ability_RainBowChangeItem(SwappedPair pair, Board* board, ItemType type);
    Routine Co_Ability_RainbowRainbow(SwappedPair pair, Board* board, Completion complete);
    Routine Co_Ability_CakePanel(Board* board, Completion complete);
    Routine Co_Ability_JellyMon(Board* board, int range, Completion complete);
    Routine Co_Ability_Ghost(Board* board, Completion complete, Board* partner);
};

} // namespace plum
