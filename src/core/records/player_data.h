#pragma once

#include "core/records/event_data.h"
#include "core/records/home_design_data.h"
#include "core/records/match3_data.h"
#include "core/records/piggy_bank_data.h"
#include "core/records/reward.h"
#include "core/records/stamina.h"
#include "core/records/temp_data.h"

#include <string>
#include <vector>

namespace plum {

/// The sum, kept between 0 and the largest `int`.
int ChangedBalance(int balance, int change);

/// Everything the player has earned, saved whole by `Model`. Members keep the spelling they have in the save
/// file, unused ones included. Points in time are texts: see `DateTime::ToString` and `DateTimeUtility::Get`.
struct PlayerData {
    /// The running game's player data. Its address never changes. It is blank until `Model::Load`.
    static PlayerData& Current();
    /// The level to play next; 10 until the player data is loaded.
    static int GetLevel();
    static std::string GetFilePath();

    /// Only the ledger (core/ledger.h) should call these. Totals never go below 0. The event carries the
    /// requested change, even if less was applied.
    void AddCoin(int count);
    void AddGem(int count);
    void AddStamina(int count);

    bool IsNoAds() const { return noAds; }

    /// Whether a garden quest runs that can still be won or lost.
    bool IsGardenQuestOpen() const;

    /// Applies a won level to the live events. Does not save.
    void OnGameWin();
    /// An ad button's interstitial has been shown.
    void OnAdButtonAdShown();

    LanguageType languageType = LanguageType::UNKNOWN;
    std::string localFirstActiveTime;
    std::string localLastActiveTime;
    int enterGameTimeCount = 0;
    int cointCount = 0;
    int gemCount = 0;
    int freeGemAdCounter = 0;
    std::string nextFreeGemAdTime;
    std::string nextSeasonPassTime;
    std::string nextGardenRaceTime;
    std::string timeNotRace;
    bool purchasedStartPack = false;
    std::string starterPackExpiredTime;
    std::string christmasPackPurchaseTime;
    std::string newYearPackPurchaseTime;
    std::string valentinePackPurchaseTime;
    int weeklyPackPurchaseNo = -5;
    int monthlyPackPurchaseNo = -5;
    std::string lastReceiveDailyBonusTime;
    int currentDailyBonusDay = 0;
    std::string nextFreeSpinAdsTime;
    int spinCount = 0;
    std::string lastSpinTime;
    /// The design item being unlocked is paid in gems.
    bool costGem = false;
    /// Moves taken off the next level's limit.
    int giam_limitmove = 0;
    std::string next3DaysGiftTime;
    int countgameover = 0;
    bool fbLiked = false;
    bool noAds = false;
    bool appRated = false;
    /// The level at which the player was last asked to rate the game.
    int ratingAskedLevel = 0;
    double timePlay = 0;
    int removeAds1dCount = 0;
    std::string removeAds1dExpiredTime;
    /// The level at which the last new feature was shown.
    int itemUnlocked = 0;
    /// Levels played since the last internet check.
    int m3LevelCounter = 0;
    int adsIAPBonusCounter = 0;
    std::string adsIAPBonusExpiredTime;
    std::string startSessionTime;
    /// Seconds played in this run, and in total.
    float sessionDurationPlay = 0;
    float durationPlay = 0;
    /// The level's working copy of the booster counts.
    std::vector<int> MyItemCnt;
    Stamina stamina;
    PiggyBankData piggyBankData;
    PlayerMatch3Data match3Data;
    PlayerHomeDesignData homeDesignData;
    QuestData questData;
    TempData tempData;
    PlayerCollectorData collectorData;
    PlayerSeasonPassData seasonPassData;
    /// The player's id in the cloud.
    std::string mainId;
    User userMainData;
    /// The profile has changed since it was last uploaded.
    bool isLocalDataChanged = false;
    /// Levels won in the running garden race.
    int raceCount = 0;
    GardenRaceData gardenRaceData;
    /// Levels won in the running garden quest.
    int questCount = 0;
    GardenQuestData gardenQuestData;
    /// The latest store orders whose goods have been delivered, oldest first.
    std::vector<std::string> deliveredOrders;
    /// One for each purchase that was started and not yet delivered, oldest first.
    std::vector<PurchaseNote> purchaseNotes;

    FIELDS(PlayerData, languageType, localFirstActiveTime, localLastActiveTime, enterGameTimeCount,
           cointCount, gemCount, freeGemAdCounter, nextFreeGemAdTime, nextSeasonPassTime, nextGardenRaceTime,
           timeNotRace, purchasedStartPack, starterPackExpiredTime, christmasPackPurchaseTime,
           newYearPackPurchaseTime, valentinePackPurchaseTime, weeklyPackPurchaseNo, monthlyPackPurchaseNo,
           lastReceiveDailyBonusTime, currentDailyBonusDay, nextFreeSpinAdsTime, spinCount, lastSpinTime,
           costGem, giam_limitmove, next3DaysGiftTime, countgameover, fbLiked, noAds, appRated,
           ratingAskedLevel, timePlay, removeAds1dCount, removeAds1dExpiredTime, itemUnlocked, m3LevelCounter,
           adsIAPBonusCounter, adsIAPBonusExpiredTime, startSessionTime, sessionDurationPlay, durationPlay,
           MyItemCnt, stamina, piggyBankData, match3Data, homeDesignData, questData, tempData, collectorData,
           seasonPassData, mainId, userMainData, isLocalDataChanged, raceCount, gardenRaceData, questCount,
           gardenQuestData, deliveredOrders, purchaseNotes);
};

} // namespace plum
