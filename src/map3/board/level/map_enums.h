#pragma once

// The vocabulary of the map engine. The numbers are those of the level tables.

#include "core/collect_block_type.h"
#include "core/util/board_sides.h"
#include "engine/base/enum_names.h"

#include <array>
#include <string_view>

namespace plum {

/// A level's goal mode: which extra machinery it switches on. `Candlewyn` is the road of milk.
NAMED_ENUM(GoalTarget, NotAssign = -1, Score = 0, BringDown, Candlewyn, RescueVS, RescueMouse,
           RescueGingerMan, BonusRoulette, BonusScore, Jelly, Digging, CollectCracker, Max);

/// Where the chips of a cell go to.
NAMED_ENUM(DropDirection, Down, Right, Left, Up);

NAMED_ENUM(ChipType, None, SimpleChip, BringDown, SimpleBomb, RainbowBomb, CrossBomb, HBomb, VBomb,
           DiagonalRBomb, DiagonalLBomb, MouseChip, CandyChip, ChamelonChip, OreoCracker, NumberChocolate,
           Empty);

/// What can be put into a cell in place of its chip.
NAMED_ENUM(Powerup, None, SimpleBomb, CrossBomb, RainbowBomb, ColorHBomb, ColorVBomb, ColorDiagonalRBomb,
           ColorDiagonalLBomb, ColorRandomLineBomb, Plus5Move, CandyChip, BringDownObject, Chameleon,
           OreoCracker);

/// The obstacles. `CandyFactory` is the jam bottle, `Crunky` the biscuit.
NAMED_ENUM(IBlockType, None, ChocolateJail, FruitsBox, CandyFactory_1, CandyFactory_2, CandyFactory_3,
           CandyFactory_4, CandyFactory_5, CandyFactory_6, Crunky_HP1, Crunky_HP2, Crunky_HP3, Mouse,
           MouseBlockEnd, Weed, RescueFriend, Crow, MagicalCrow, PastryBag, Ribbon, DiggingBlock, Digging_HP1,
           Digging_HP2, Digging_HP3, Digging_HP1_Collect, Digging_HP2_Collect, Digging_HP3_Collect,
           Digging_HP1_Bomb1, Digging_HP2_Bomb1, Digging_HP3_Bomb1, Digging_HP1_Bomb2, Digging_HP2_Bomb2,
           Digging_HP3_Bomb2, Digging_HP1_Bomb3, Digging_HP2_Bomb3, Digging_HP3_Bomb3, GreenSlime,
           GreenSlimeChild, DiggingBlank, MilkCarton, Pocket, Yarn, Digging_HP1_Treasure_G1,
           Digging_HP2_Treasure_G1, Digging_HP3_Treasure_G1, Digging_HP1_Treasure_G2, Digging_HP2_Treasure_G2,
           Digging_HP3_Treasure_G2, Digging_HP1_Treasure_G3, Digging_HP2_Treasure_G3, Digging_HP3_Treasure_G3,
           SpriteDrink_1_HP1, SpriteDrink_1_HP2, SpriteDrink_1_HP3, SpriteDrink_2_HP1, SpriteDrink_2_HP2,
           SpriteDrink_2_HP3, SpriteDrink_3_HP1, SpriteDrink_3_HP2, SpriteDrink_3_HP3, SpriteDrink_4_HP1,
           SpriteDrink_4_HP2, SpriteDrink_4_HP3, SpriteDrink_5_HP1, SpriteDrink_5_HP2, SpriteDrink_5_HP3,
           SpriteDrink_6_HP1, SpriteDrink_6_HP2, SpriteDrink_6_HP3, NumberChocolate, NumberChocolate_1,
           NumberChocolate_2, NumberChocolate_3, NumberChocolate_4, NumberChocolate_5, NumberChocolate_6);

// Kinds of one family have numbers in a row.

/// Biscuits, drinks and earth have one kind for each number of hits, from one up to this.
inline constexpr int kMostHits = 3;

/// The value `index` places after `first`, in any enum: `NthOf(SpawnStringBlockType::BombRed, chip->id)`.
template <class Kind>
constexpr Kind NthOf(Kind first, int index) {
    return static_cast<Kind>(static_cast<int>(first) + index);
}

constexpr int StepsFrom(IBlockType first, IBlockType kind) {
    return static_cast<int>(kind) - static_cast<int>(first);
}

constexpr bool IsCandyFactory(IBlockType kind) {
    return kind >= IBlockType::CandyFactory_1 && kind <= IBlockType::CandyFactory_6;
}

constexpr bool IsCrunky(IBlockType kind) {
    return kind >= IBlockType::Crunky_HP1 && kind <= IBlockType::Crunky_HP3;
}

constexpr bool IsDigTreasure(IBlockType kind) {
    return kind >= IBlockType::Digging_HP1_Treasure_G1 && kind <= IBlockType::Digging_HP3_Treasure_G3;
}

/// Earth of any sort; a `DiggingBlank` is none.
constexpr bool IsDigKind(IBlockType kind) {
    return (kind >= IBlockType::Digging_HP1 && kind <= IBlockType::Digging_HP3_Bomb3) || IsDigTreasure(kind);
}

constexpr bool IsSpriteDrink(IBlockType kind) {
    return kind >= IBlockType::SpriteDrink_1_HP1 && kind <= IBlockType::SpriteDrink_6_HP3;
}

constexpr bool IsNumberChocolate(IBlockType kind) {
    return kind >= IBlockType::NumberChocolate && kind <= IBlockType::NumberChocolate_6;
}

/// The blocks that have a chip inside.
constexpr bool IsBlockTypeIncludingChip(IBlockType kind) {
    return kind == IBlockType::ChocolateJail || kind == IBlockType::GreenSlimeChild;
}

constexpr int GetBlockLayerNo(IBlockType kind) {
    return IsBlockTypeIncludingChip(kind) ? 2 : 1;
}

// A colour is an id from 0 to 5 on the board, and a digit from 1 to 6 in level texts.

inline constexpr int kChipColors = 6;
inline constexpr std::array<std::string_view, kChipColors> kChipColorNames{"Red",   "Orange", "Yellow",
                                                                           "Green", "Blue",   "Purple"};
inline constexpr std::array<std::string_view, kChipColors> kChipColorLetters{"R", "O", "Y", "G", "B", "P"};

constexpr bool IsChipColor(int id) {
    return id >= 0 && id < kChipColors;
}

} // namespace plum
