#pragma once

#include "engine/base/enum_names.h"

#include <string_view>

namespace plum {

/// The sounds and music of a level. Code and the tables of pieces and tiles use these names, so a misspelt
/// one is an error and not a silence.
NAMED_ENUM(LevelClip, None, Music1, Music2, BonusTimeMusic, Swap, Popup, Button, Shuffle, BonusTime,
           GoalReached, FiveMovesLeft, MatchOfFour, MatchOfFive, CrossedMatch, Combo1, Combo2, Combo3, Combo4,
           Combo5, Combo6, Combo7, Combo8, PraisePerfect, PraiseFantastic, PraiseAmazing, PraiseFollowMe,
           PieceChange, WindUp, LineShot, Bomb, CrossBomb, CrossBombDrop, CrossBombFuse, BigShotWindUp,
           BigShot, Butterfly, Lightning, BigBlastWindUp, Owl, BearJump, BearEscape, BearBurst, DonutBurst,
           SpiralBurst, MonsterEat, MonsterJump, ChameleonChange, Collected, TimeBombTick, TimeBombBurst,
           TimeBombExplosion, BreadHit, BreadBreak, CageHit, IceHit, WaferHit, CoinTreeHit, Spread,
           IceCreamHit, CakeHit, CakeExplosion, JewelGrow, SteleFound, MagicFloor, Buy, Coin, HighScore,
           ScoreCount, Star1, Star2, Star3, StageClear, StageClearJewel);

/// The name of the clip in `assets/audio` and in the prefab `level/sound`. Empty for `None`.
std::string_view FileNameOf(LevelClip clip);

} // namespace plum
