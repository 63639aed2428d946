#pragma once

#include "core/singleton.h"
#include "core/text/date_time.h"

#include <span>

namespace plum {

/// Analytics counters for this run and the current map level. Nothing sends them yet.
struct AppEventTempBox {
    /// Call it when a level starts.
    void InitGamePlay();
    void SetTotalCollectCount(std::span<const int> counts);

    DateTime dateTimeGameStart = DateTimeUtility::GetNow();
    DateTime dateTimeLoadGame = dateTimeGameStart;
    DateTime dateTimeSpendStart = dateTimeGameStart;
    DateTime PurchaseFunnelStepElapsedTime = dateTimeGameStart;
    int didClearLastPlayedLevel = -1;
    /// -1 when the player left a level, 1 on a retry.
    int didPlayerQuit = 0;
    /// 1 if the first swap of the level was the one that the board teaches, -1 if it was another, 0 if the
    /// board teaches none.
    int didAreaTutorialPlay = 0;
    bool firstSessionFailCheck = true;

    // For the current level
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

/// Fills the stored counters from the preferences, in scenes that contain this component.
class AppEventManager : public ComponentSingleton<AppEventManager> {
public:
    static AppEventTempBox& m_TempBox() { return PerGame<AppEventTempBox>(); }

private:
    void OnStart() override;
};

} // namespace plum
