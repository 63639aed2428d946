#include "ads/tracking/play_counters.h"

#include "engine/data/preferences.h"

#include <numeric>

namespace plum {

REGISTER_COMPONENT(AppEventManager);

void AppEventTempBox::InitGamePlay() {
    dateTimeGameStart = DateTimeUtility::GetNow();
    totalCollectCount = 0;
    UsedMoveCount = 0;
    NumOfItemsAlreadyUsedInLevel = 0;
    gameContinueCount = 0;
    GameUnMatchedMoveBlockCount = 0;
    howManyMakeBlock4x1 = 0;
    howManyMakeBlock5x1 = 0;
    howManyMakeBlock2x2 = 0;
    howManyMakeBlock3x3 = 0;
    GetTokenCountInLevel = 0;
    CompleteToGetToken = false;
}

void AppEventTempBox::SetTotalCollectCount(std::span<const int> counts) {
    totalCollectCount = std::accumulate(counts.begin(), counts.end(), 0);
}

void AppEventManager::OnStart() {
    const Preferences& stored = PlayerPreferences();
    AppEventTempBox& box = m_TempBox();

    box.IsFirstLevelFail = stored.GetInt("FirstLevelFail") == 1;
    box.IsFirstLifeZero = stored.GetInt("FirstLifeZero") == 1;
    box.countFailStreak = stored.GetInt("CountFailStreak");
    box.DungeonOpenCount = stored.GetInt("OCC_DungeonOpenCount");
    box.FirstGetTokenTime = stored.GetInt("OCC_FirstGetTokenTime");
    box.TokenCountSwitch = stored.GetInt("OCC_TokenCountSwitch") == 1;
    box.LevelCountForTokenTime = stored.GetInt("OCC_LevelCountForTokenTime", 1);
    box.DungeonLevelPlayCount = stored.GetInt("OCC_DungeonLevelPlayCount");
    box.DungeonLevelFailCount = stored.GetInt("OCC_DungeonLevelFailCount");
    box.MidRewardCountInDungeon = stored.GetInt("OCC_MidRewardCountInDungeon");
    box.MidRewardCountInEvent = stored.GetInt("OCC_MidRewardCountInEvent");
    box.MidRewardFailedCount = stored.GetInt("OCC_MidRewardFailedCount");
}

} // namespace plum
