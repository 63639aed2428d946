#pragma once

#include "core/singleton.h"
#include "core/text/date_time.h"

#include <span>

namespace plum {

/// Counters of this run and of the current map level, kept for analytics that may come. Nothing sends them.
struct AppEventTempBox {
    /// A level starts.
    void InitGamePlay();
    void SetTotalCollectCount(std::span<const int> counts);

    DateTime dateTimeGameStart = DateTimeUtility::GetNow();
    DateTime dateTimeLoadGame = dateTimeGameStart;
    DateTime dateTimeSpendStart = dateTimeGameStart;
    DateTime PurchaseFunnelStepElapsedTime = dateTimeGameStart;
    int didClearLastPlayedLevel = -1;
    /// -1 when the player left a level, 1 on a retry.
    int didPlayerQuit = 0;
    /// The level's first swap was the one that its board teaches (1), another one (-1), or none is taught
    /// (0).
    int didAreaTutorialPlay = 0;
    bool firstSessionFailCheck = true;

    // Of the current level
    int totalCollectCount = 0;
    int UsedMoveCount = 0;
    int NumOfItemsAlreadyUsedInLevel = 0;
    int gameContinueCount = 0;
    int GameUnMatchedMoveBlockCount = 0;
    int howManyMakeBlock4x1 = 0;
    int howManyMakeBlock5x1 = 0;
    int howManyMakeBlock2x2 = 0;
    int howManyMakeBlock3x3 = 0;
    int GetTokenCountInLevel = 0;
    bool CompleteToGetToken = false;

    // From the preferences
    bool IsFirstLevelFail = false;
    bool IsFirstLifeZero = false;
    bool TokenCountSwitch = false;
    int countFailStreak = 0;
    int DungeonOpenCount = 0;
    int FirstGetTokenTime = 0;
    int LevelCountForTokenTime = 0;
    int DungeonLevelPlayCount = 0;
    int DungeonLevelFailCount = 0;
    int MidRewardCountInDungeon = 0;
    int MidRewardCountInEvent = 0;
    int MidRewardFailedCount = 0;
};

/// Where a scene holds it, it fills the long-lived counters from the preferences.
class AppEventManager : public ComponentSingleton<AppEventManager> {
public:
    static AppEventTempBox& m_TempBox() { return PerGame<AppEventTempBox>(); }

private:
    void OnStart() override;
};

} // namespace plum
