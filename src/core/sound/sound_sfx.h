#pragma once

#include "engine/audio/audio_source.h"

#include <map>
#include <string>

namespace plum {

/// The effects of the boards. Numbers that are left out belong to effects that have no sound.
NAMED_ENUM(SFXIndex, Combo_1 = 0, Combo_2 = 1, Combo_3 = 2, Combo_4 = 3, Combo_5 = 4, Combo_6 = 5,
           Combo_7 = 6, Combo_8 = 7, Combo_9 = 8, Combo_10 = 9, Shuffle = 10, TextDepth = 11,
           SlidePopupShow = 12, SlidePopupHide = 13, ZoomPopupShow = 14, ZoomPopupHide = 15,
           GameClearPopupStar1 = 16, GameClearPopupStar2 = 17, GameClearPopupStar3 = 18,
           GameClearPopupScoreCountEnd = 19, GameClearPopupScoreCountLoop = 20, BlockRemove = 23,
           BlockDrop = 24, BlockMismatch = 25, SweetFestivalFireworks = 26, GameFailPopup = 27,
           GameItemButtonClickHammer = 28, GameItemButtonClickCandyBomb = 30, GameItemUseHammer = 31,
           GameItemUseCandyBomb = 32, RescueBlockRemove = 36, GingerManRemove = 37, Fusion = 41,
           HVBombRemoveRand1of2 = 42, HVBombRemoveRand2of2 = 43, RainbowBombDamagedBlock = 44,
           RainbowBombThrowEffect = 45, RainbowBombEnd = 46, RainbowBombLoop = 47, RainbowBombStart = 48,
           CandyBombStart = 49, CandyBombRemove = 50, CandyBombRollingLoop = 51,
           CandyBombCandyBombMixRollingEnd = 52, CandyBombCandyBombMixRollingLoop = 53, SimpleBombRemove = 54,
           SimpleSimpleBombMix = 55, HVBombSimpleBombMix = 56, HVBombMix = 57, RainbowRainbowBombMix = 58,
           ClickBlock = 59, BlockSwap = 60, Collect = 62, CollectFly = 63, CollectGet = 64,
           ChocolateJailRemove = 65, CrackerRemove = 66, JellyMake = 72, DigBlock = 83, DigLastBlock = 84,
           Dig5Move = 85, DigLine = 86, SweetFestivalStart = 94, SweetFestivalLoop = 95,
           SweetFestivalEnd = 96, GameStartGoalTargetNormal = 97, GameStartGoalTargetCandlewyn = 98,
           GameStartGoalTargetBringDown = 99, GameStartGoalTargetGingerman = 100, GameStartGoalTargetVS = 101,
           GameStartGoalTargetBonus = 102, GameStartGoalTargetJelly = 103, GameStartGoalTargetDigging = 104,
           ButtonClick = 106, PopupHideAfterClick = 108, GetCoinStart = 113, GetCoinEnd = 114,
           BuyBooster = 119, IncreaseBooster = 120, PopupOpenEffectHigh = 123, PopupOpenEffectMid = 124,
           PopupOpenEffectLow = 125, PopupOpenEffectSlide = 126, DailyBonusGet = 127,
           ChameleonChangeColor = 128, ClothButtonBreak = 129, ClothButtonBreakFinal = 130,
           CrowBoomBlock = 131, CrowFly = 132, CrowFlyShort = 133, CrowHit = 134, CrowMove = 135,
           GameBoardMove = 136, GameBoardRotate = 137, GreenSlimeMake = 138, GreenSlimeParentBreed = 139,
           GreenSlimeParentHit = 140, GreenSlimeParentStun = 141, GreenSlimeRemove = 142, JamDrop = 143,
           JamFilling = 144, JamThrowing = 145, PastryBagAction = 146, PastryBagChocolateJailCreate = 147,
           PastryBagStun = 148, PocketballGoalIn = 149, PocketballReachedTarget = 150, RibbonCut = 151,
           RibbonRoll = 152, YarnBreak = 153);

/// Which clip each effect plays.
struct SoundTable {
    static constexpr auto kResource = "data/sound_effects";

    std::map<SFXIndex, AudioClip> data;

    FIELDS(SoundTable, data);
};

/// Plays the boards' effects, each on a source of its own that the caller may stop while it sounds. An effect
/// without a clip plays nothing and gives null.
namespace SoundSFX {

AudioSource* Play(SFXIndex index, bool loop = false, float delay = 0);
/// Plays nothing while another effect with the same `cappedId` is playing. Without an id, nothing is played
/// while the same clip is.
AudioSource* PlayCap(SFXIndex index, std::string cappedId = "");
void PlayCapDelay(Component* host, float delay, SFXIndex index, std::string cappedId = "");

/// Also cancels delayed effects that have not started.
void StopAll();
void SetMuted(bool muted);

} // namespace SoundSFX

} // namespace plum
