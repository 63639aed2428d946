#pragma once

#include "engine/base/enum_names.h"

namespace plum {

/// Every screen that opens over the game. Its look is `assets/prefabs/popups/<member name>.json`.
NAMED_ENUM(PopupType, None = 0, PopupLiteMessage = 12, PopupBuyItem = 143, PopupGiveup = 252,
           PopupGameStart = 324, PopupSetting = 432, PopupGameMessageStart = 493, PopupLiteTutorial = 541,
           PopupGameWin = 644, PopupGameFail = 647, PopupOutofMoves = 648, PopupRequirePlayMatch3 = 658,
           PopupGameComplete = 732, PopupGetMoreGems = 821, PopupCoinStore = 871, PopupGemStore = 883,
           PopupPurchaseBooster = 901, PopupGameLose = 904, PopupStaminaStore = 912, PopupStarterPack = 1023,
           PopupWeeklyPack = 1052, PopupMonthlyPack = 1088, PopupPiggyBank = 1102, PopupFreeGemAds = 1124,
           PopupDailyBonus = 1293, PopupRating = 1355, PopupReward = 1467, PopupPiggyBankCollect = 1532,
           PopupDailyQuest = 1643, PopupQuitGame = 1755, PopupRemoveAds = 1848, PopupLanguage = 1932,
           PopupSpin = 2041, PopupSelectJewel = 2187, PopupPause = 2192, PopupRewardDecorComplete = 2194,
           PopupMission = 2294, PopupMiniShop = 2295, PopupLikeFb = 2296, PopupNoConnection = 2297,
           PopupMoreGames = 2298, PopupFullStamina = 2299, PopupItemUnlocked = 2300,
           PopupChristmasPack = 2301, PopupNewYearPack = 2302, PopupValentinePack = 2303,
           PopupWelcomeBack = 2304, PopupRequiredInternet = 2305, PopupCollector = 2306,
           PopupSeasonPass = 2307, PopupActivateSeasonPass = 2308, PopupIntroduceCollector = 2309,
           PopupIntroduceSeasonPass = 2310, PopupStartUp = 2311, PopupGardenRace = 2312,
           PopupGardenRaceMap = 2313, PopupGardenRaceWin = 2314, PopupLoseRaceMassage = 2315,
           PopupEditProfile = 2316, PopupGardenQuest = 2317, PopupGardenQuestMap = 2318,
           PopupGardenQuestWin = 2319, PopupLoseQuest = 2320, PopupLeaderboard = 2321, MissionPop = 2322);

/// What opening a popup does to the current top popup: it stays visible, hides until those above it have
/// closed, or closes.
NAMED_ENUM(CurrentPopupBehaviour, KeepShowing, HideTemporary, Close);

} // namespace plum
