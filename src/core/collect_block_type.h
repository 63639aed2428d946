#pragma once

#include "engine/base/enum_names.h"

namespace plum {

/// The kinds of goal of a map level. "None" is -1 here, but 0 among the stage goals (`MissionKind`).
NAMED_ENUM(CollectBlockType, Null = -1, NormalRed = 0, NormalOrange, NormalYellow, NormalGreen, NormalBlue,
           NormalPurple, RescueGingerMan, BringDown, RockCandy, Crow, RescueFriend, Crunky, ChocolateJail,
           Jelly, Chameleon, PastryBag, MagicalCrow, MakeSimpleBomb, MakeHBomb, MakeVBomb, MakeCandyChip,
           MakeRainbowChip, DiggingCandy, CandlewynConnect, DiggingTreasure_G3, DiggingTreasure_G2,
           DiggingTreasure_G1, OreoCracker, CarbonatedDrink, PocketCandy, NumberChocolate, Max);

} // namespace plum
