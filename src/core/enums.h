#pragma once

// Enums that several areas share. Their numbers are stored in save files and levels: never change one.

#include "engine/base/enum_names.h"

namespace plum {

NAMED_ENUM(LanguageType, UNKNOWN = 0, ENGLISH = 53, VIETNAMESE = 123, FRENCH = 229, JAPANESE = 354,
           KOREAN = 487, CHINESE = 567, DUTCH = 629, GERMAN = 765, ITALIAN = 834, PORTUGUESE = 976,
           RUSSIAN = 1015, SPANISH = 1143);

NAMED_ENUM(CurrencyType, None = 0, Coin = 125, Gem = 256, Star = 312, Ads = 543);

/// The in-level boosters, as named in the player data.
NAMED_ENUM(BoosterType, Hammer = 0, Bomb = 1, Lighting = 2);

/// The same boosters, as named by the level and its shops.
NAMED_ENUM(CashItem, None = -1, Hammer = 0, Bomb = 1, Lightning = 2, ExtraMove = 3);

NAMED_ENUM(HeadStartBoosterType, Move = 0, Rocket = 1, Bomb = 2);

/// For the unlimited kinds an amount is a number of seconds.
NAMED_ENUM(RewardType, CurrencyCoin = 0, CurrencyGem = 1, CurrencyStamina = 2, CurrencyStaminaInf = 3,
           IngameBoosterHammer = 4, IngameBoosterBomb = 5, IngameBoosterLighting = 6,
           IngameBoosterShuffle = 7, freeSpinTicket = 8, HeadStartBoosterMove = 9,
           HeadStartBoosterRocket = 10, HeadStartBoosterBomb = 11, HeadStartBoosterMoveInfi = 12,
           HeadStartBoosterRocketInfi = 13, HeadStartBoosterBombInfi = 14, seasonPassTicket = 15,
           collectorItem = 16);

/// The kinds of piece on the board.
NAMED_ENUM(ItemType, None = -1, Normal = 0, Butterfly = 1, Line_X = 2, Line_Y = 3, Line_C = 4, Bomb = 5,
           Rainbow = 6, CondItem_Last = 7, Donut = 20, Spiral = 21, JellyBear = 22, TimeBomb = 23,
           Mystery = 30, Chameleon = 31, JellyMon = 35, Ghost = 36, Key = 40, BonusCross = 90, BonusBomb = 91,
           Misson_Food1 = 100, Misson_Food2 = 101, Misson_Food3 = 102, Misson_Food4 = 103, Misson_Food5 = 104,
           Misson_Food6 = 105);

NAMED_ENUM(ColorType, None = 0, RED = 1, YELLOW = 2, GREEN = 3, BLUE = 4, PURPLE = 5, ORANGE = 6, Rnd = 7);

inline constexpr int kColorCount = 6;

/// One of the six real colours, not `None` or `Rnd`.
constexpr bool IsRealColor(ColorType color) {
    return color >= ColorType::RED && color <= ColorType::ORANGE;
}

/// The kinds of chip. The map engine defines the members; other code only passes and compares the values.
enum class ChipType;

} // namespace plum
