#pragma once

#include "engine/scene/component.h"
#include "match3/pieces/piece_state.h"
#include "match3/stage/stage_enums.h"

#include <vector>

namespace plum {

class Board;
class RainbowItem;

/// Everything that a special piece, a pair of them, a booster, a cake or a monster does beyond its own cell.
///
/// Each `Ability_` call starts a timed routine on the manager and returns at once. Pairs find their cells
/// through `Swap_A` and `Swap_B`, and centre on the latter. The level waits through the busy marks of the
/// cells that are hit, and for the long abilities through the match manager's `SpecialEffect`.
class AbilityManager : public Component {
public:
    static AbilityManager* Instance();

    void Ability_LineX(Board* board, ColorType color);
    void Ability_LineY(Board* board, ColorType color);
    void Ability_Cross(Board* board, ColorType color);
    void Ability_LineLine();
    void Ability_CrossLine();

    /// `item` is the piece that glows: the bomb, or the butterfly that carries one.
    void Ability_Bomb(Board* board, Item* item, int range, Completion complete);
    void Ability_BombLine(ColorType color, Completion complete);
    void Ability_BombCross(ColorType color, Completion complete);
    void Ability_BombBomb(int range, Completion complete);

    void Ability_Rainbow(Board* board, Completion complete);
    void Ability_RainbowNormal(Board* board, Completion complete);
    void Ability_RainbowButterfly(Board* board);
    void Ability_RainbowLine(Board* board);
    void Ability_RainbowCross(Board* board);
    void Ability_RainbowBomb(Board* board);
    void Ability_RainbowRainbow(Board* board, Completion complete);

    /// `combine` is the piece whose ability it carries, or `None`.
    void Ability_Butterfly(Board* board, ColorType color, ItemType combine);
    void Ability_ButterflyButterfly();
    void Ability_LineXButterfly();
    void Ability_LineYButterfly();
    void Ability_CrossButterfly();
    void Ability_BombButterfly();

    void Ability_BonusCross(Board* board);
    void Ability_BonusBomb(Board* board);

    /// `board` is the cake's top-left cell.
    void Ability_CakePanel(Board* board, Completion complete);
    void Ability_JellyMon(Board* board, int range, Completion complete);
    void Ability_Ghost(Board* board, Completion complete, bool iscombine);

    // The three boosters, which the caller starts on itself.

    Routine Hammer(Board* board, Completion complete);
    Routine CrossBomb(Board* board, Completion complete);
    Routine ColorThunder(Board* board, Completion complete);

    /// Hits cell after cell from `board` on, `brustTime` apart: a frame for 0, the usual pace below 0.
    Routine Shot_Dir(Board* board, SQR_DIR dir, bool jam, float brustTime, ItemType type);
    /// The same, but quicker off the first cell.
    Routine BigShot_Dir(Board* board, SQR_DIR dir, bool jam, ItemType type);
    /// Rattles all pieces for six frames.
    Routine Co_Shake(float power);

    /// The bonus cross's extra delay for each cell.
    float BC_adddelay = 0.03f;

private:
    /// Rings of cells, nearest first.
    using Rings = std::vector<std::vector<Board*>>;

    void OnLoaded() override;

    static Rings RingsAround(Board* board, int count);
    static void HitRing(const std::vector<Board*>& ring, const Board* source, ItemType type);
    /// The cell of the swapped pair that is not `board`.
    static Board* PartnerCell(const Board* board);
    static void RemovePair();
    Routine Wave(Rings rings, Board* source, ItemType type, float pause);
    Routine Shot(Board* board, SQR_DIR dir, bool jam, ItemType type, float firstPause, float pause);
    void FireLine(Board* board, ItemType type, std::initializer_list<SQR_DIR> directions);
    Routine SwellAndFlash(Ref<Item> piece, Board* center);
    Routine ColorSweep(Ref<RainbowItem> bomb, Board* board, ColorType color, bool skipBursting);
    void CarryOnButterfly(ItemType carried);
    void ButterflyArrives(Item* butterfly, Board* target, ItemType carried, bool jam);

    Routine Co_Ability_Bomb(Board* board, Ref<Item> item, int range, Completion complete);
    Routine Co_Ability_BombShots(bool cross, ColorType color, Completion complete);
    Routine Co_Ability_BombBomb(int range, Completion complete);
    Routine Co_Ability_RainBowColorBrust(Board* board, ColorType color, Completion complete);
    Routine Co_Ability_RainBowChangeItem(Board* board, ItemType type);
    Routine Co_Ability_RainbowRainbow(Board* board, Completion complete);
    Routine Co_Ability_CakePanel(Board* board, Completion complete);
    Routine Co_Ability_JellyMon(Board* board, int range, Completion complete);
    Routine Co_Ability_Ghost(Board* board, Completion complete, bool iscombine);
};

} // namespace plum
