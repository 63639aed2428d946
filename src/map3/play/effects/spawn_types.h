#pragma once

// What the rules can take from the three pools. Kinds that come in six colours run from red to purple, in the
// order of the colour ids. `data/map3/spawn_names.json` says which template each one is.

#include "engine/base/enum_names.h"
#include "map3/board/level/map_enums.h"

namespace plum {

/// In the pool "Blocks".
NAMED_ENUM(SpawnStringBlockType, SimpleBlockRed, SimpleBlockOrange, SimpleBlockYellow, SimpleBlockGreen,
           SimpleBlockBlue, SimpleBlockPurple, BombRed, BombOrange, BombYellow, BombGreen, BombBlue,
           BombPurple, HBombRed, HBombOrange, HBombYellow, HBombGreen, HBombBlue, HBombPurple, VBombRed,
           VBombOrange, VBombYellow, VBombGreen, VBombBlue, VBombPurple, RainbowBomb, RainbowBombUse,
           SmallCandy, BringDownObjectHat, BringDownObjectBag, BringDownObjectShoes, SimpleSimpleMixEffect,
           HVBombMixEffect, SimpleHBombMixEffect, SimpleVBombMixEffect, RainbowChipMixEffect,
           RainbowRainbowMixEffect, RainbowSimpleMixEffect, RainbowHBombMixEffect, RainbowVBombMixEffect,
           LargeCandyMixEffect, SmallCandyMixEffect, SmallCandyHVBombMixEffect, SmallCandySimpleBombMixEffect,
           SmallCandyRainbowBombMixEffect, CandyAfterMixEffectBomb, CandyAfterMixEffectHVBomb,
           PlusMoveChipRed, PlusMoveChipOrange, PlusMoveChipYellow, PlusMoveChipGreen, PlusMoveChipBlue,
           PlusMoveChipPurple, BombMakeRed, BombMakeOrange, BombMakeYellow, BombMakeGreen, BombMakeBlue,
           BombMakePurple, HBombMakeRed, HBombMakeOrange, HBombMakeYellow, HBombMakeGreen, HBombMakeBlue,
           HBombMakePurple, VBombMakeRed, VBombMakeOrange, VBombMakeYellow, VBombMakeGreen, VBombMakeBlue,
           VBombMakePurple, SmallCandyMake, RainbowBombMake, LargeCandyMake, RainbowRainbowMixMake,
           SmallCandyRolling, LargeCandyRolling, CandyBombRed, CandyBombOrange, CandyBombYellow,
           CandyBombGreen, CandyBombBlue, CandyBombPurple, OreoCracker, NumberChocolate);

/// In the pool "GameEffect".
NAMED_ENUM(
    SpawnStringEffectType, SimpleChipCrushRed, SimpleChipCrushOrange, SimpleChipCrushYellow,
    SimpleChipCrushGreen, SimpleChipCrushBlue, SimpleChipCrushPurple, BombCrushRed, BombCrushOrange,
    BombCrushYellow, BombCrushGreen, BombCrushBlue, BombCrushPurple, HBombCrushRed, HBombCrushOrange,
    HBombCrushYellow, HBombCrushGreen, HBombCrushBlue, HBombCrushPurple, VBombCrushRed, VBombCrushOrange,
    VBombCrushYellow, VBombCrushGreen, VBombCrushBlue, VBombCrushPurple, RainbowThrow, BombBombMixCrush,
    HBombBombMixCrush, VBombBombMixCrush, HVBombMixCrush, RainbowRainbowMixRemove, CandyCrush,
    LargeCandyCrush, JamShootRed, JamShootOrange, JamShootYellow, JamShootGreen, JamShootBlue, JamShootPurple,
    JamSpreadRed, JamSpreadOrange, JamSpreadYellow, JamSpreadGreen, JamSpreadBlue, JamSpreadPurple,
    SmallCandyHVMixMakeRed, SmallCandyHVMixMakeOrange, SmallCandyHVMixMakeYellow, SmallCandyHVMixMakeGreen,
    SmallCandyHVMixMakeBlue, SmallCandyHVMixMakePurple, SmallCandyHVMixRemoveRed, SmallCandyHVMixRemoveOrange,
    SmallCandyHVMixRemoveYellow, SmallCandyHVMixRemoveGreen, SmallCandyHVMixRemoveBlue,
    SmallCandyHVMixRemovePurple, SmallCandyHVMixLineRed, SmallCandyHVMixLineOrange, SmallCandyHVMixLineYellow,
    SmallCandyHVMixLineGreen, SmallCandyHVMixLineBlue, SmallCandyHVMixLinePurple, SmallCandyBombMixMakeRed,
    SmallCandyBombMixMakeOrange, SmallCandyBombMixMakeYellow, SmallCandyBombMixMakeGreen,
    SmallCandyBombMixMakeBlue, SmallCandyBombMixMakePurple, SmallCandyBombMixRemoveRed,
    SmallCandyBombMixRemoveOrange, SmallCandyBombMixRemoveYellow, SmallCandyBombMixRemoveGreen,
    SmallCandyBombMixRemoveBlue, SmallCandyBombMixRemovePurple, SmallCandyBombMixLineRed,
    SmallCandyBombMixLineOrange, SmallCandyBombMixLineYellow, SmallCandyBombMixLineGreen,
    SmallCandyBombMixLineBlue, SmallCandyBombMixLinePurple, ScoreEffect, BringDownEffectLight,
    BringDownEffectSwallowHat, BringDownEffectSwallowBag, BringDownEffectSwallowShoes, BringDownEffectTrail,
    BringDownUIEffectDecrease, RescueFriendCrush, RescueFriendCollect, FillingSweetMilk,
    FillingSweetMilkDiagonal, CandyCollectTailRed, CandyCollectTailOrange, CandyCollectTailYellow,
    CandyCollectTailGreen, CandyCollectTailBlue, CandyCollectTailPurple, CandyCollectTailBlockRed,
    CandyCollectTailBlockOrange, CandyCollectTailBlockYellow, CandyCollectTailBlockGreen,
    CandyCollectTailBlockBlue, CandyCollectTailBlockPurple, CollectMakeCandyBlock, CollectMakeRainbowBlock,
    TextEffect5Move, TextEffectShuffle, TextEffectSweetParty, JellyLayerMake, PastryBagAction,
    PastryBagDamaged, PastryBagCrushed, ThrowingChocolateDrop, ChocolateJailMake, ChameleonChipIdle,
    ChameleonChipAction, CollectBonusReward, RemoveRibbonHV, RemoveRibbonCorner, RemoveRibbonCornerReverse,
    RemoveRibbonEdge, RemoveRibbonStart, RemoveRibbonEnd, RemoveRibbonRolling, RemoveRibbonRollingEnd,
    RemoveKnotHP1, RemoveKnotHP2, RemoveKnotHP3, RemoveClothButtonHP1, RemoveClothButtonHP2,
    RemoveClothButtonHP3, RemoveClothButtonHP2Finish, RemoveClothButtonHP3Finish, RemoveYarn, SuccessBuyMove,
    SuccessBuyMagicHammer, SuccessBuyCandyCrane, SuccessBuyCandyPack, SuccessBuyLife, SuccessBuyBoosterHBomb,
    SuccessBuyBoosterVBomb, TextEffectAddStuffs, UIEffectAddMove, DecreaseOneLife, RainbowIdleAnimation,
    PastryBagStunStart, PastryBagStunLoop, PastryBagStunEnd, TextEffectItemShuffle, TextEffectItemShuffle2,
    TextEffectItemShuffle3, GetOCCToken, GreenSlimeParentBreed, GreenSlimePop, GreenSlimeBreedingStartT,
    GreenSlimeBreedingStartB, GreenSlimeBreedingStartR, GreenSlimeBreedingStartL, GreenSlimeBreedingEndT,
    GreenSlimeBreedingEndB, GreenSlimeBreedingEndR, GreenSlimeBreedingEndL, GreenSlimeParentDeathStart,
    GreenSlimeParentDeathLoop, GreenSlimeParentStunStart, GreenSlimeParentStunLoop, GreenSlimeParentStunEnd,
    PocketCollectFinish, PocketGoalInTop, PocketGoalInBottom, PocketGoalInRight, PocketGoalInLeft);

/// In the pool "GamePlaying".
NAMED_ENUM(SpawnStringGamePlayingType, MovableBoardEffect, BossCursorAppear, BossCursor, BossAttack, CrowMove,
           CrowBeAttacked, CrowRemove, MagicalCrowMove, MagicalCrowBeAttacked, MagicalCrowRemove,
           MagicalCrowAttack, MagicalCrowAttackedBlock, EffectDiggingCollect, EffectDiggingCollectTreasureG1,
           EffectDiggingCollectTreasureG2, EffectDiggingCollectTreasureG3, PocketCollect);

} // namespace plum
