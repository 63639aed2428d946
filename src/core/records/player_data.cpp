#include "core/records/player_data.h"

#include "core/analytics/analytics.h"
#include "core/events.h"
#include "core/hooks.h"
#include "core/save/model.h"
#include "engine/game.h"

#include <limits>

namespace plum {

namespace {

constexpr int kLevelWithoutRecord = 10;
constexpr int kGemMilestone = 800;

} // namespace

int ChangedBalance(int balance, int change) {
    return static_cast<int>(
        std::clamp<int64_t>(int64_t{balance} + change, 0, std::numeric_limits<int>::max()));
}

PlayerData& PlayerData::Current() {
    return Model::Instance().playerData;
}

int PlayerData::GetLevel() {
    return Model::Instance().isLoaded ? Current().match3Data.level : kLevelWithoutRecord;
}

std::string PlayerData::GetFilePath() {
    // No separator, on purpose: the file is next to the data folder, where existing players' saves are.
    return Game::Current().Options().dataFolder + "playerdata.txt";
}

void PlayerData::AddCoin(int count) {
    cointCount = ChangedBalance(cointCount, count);
    GlobalEventObserver::InvokeChangeCoinEvent(count);
}

void PlayerData::AddGem(int count) {
    gemCount = ChangedBalance(gemCount, count);

    if (count > 0) {
        tempData.earnedGemCount = ChangedBalance(tempData.earnedGemCount, count);
        if (tempData.earnedGemCount >= kGemMilestone && !tempData.push_earnedGemCount_event) {
            tempData.push_earnedGemCount_event = true;
            AppEventTracker::PushEventGemEarned_Gequal800();
        }
    }
    GlobalEventObserver::InvokeChangeGemEvent(count);
}

void PlayerData::AddStamina(int count) {
    stamina.Add(count, false);
}

bool PlayerData::IsGardenQuestOpen() const {
    return gardenQuestData.isStartedQuest && !gardenQuestData.isLoseQuest &&
           questCount < GardenQuestData::kLevelsToWin;
}

// The player may go on playing before the map has shown that the quest is won.
void GardenQuestData::ApplyLoseQuest() {
    if (PlayerData::Current().IsGardenQuestOpen()) {
        questCanChange = true;
        isLoseQuest = true;
    }
}

void PlayerData::OnGameWin() {
    Hooks().gameWon.Raise();
}

void PlayerData::OnAdButtonAdShown() {
    tempData.lastTimeKQButonShowAd = DateTimeUtility::GetNow().ticks;
}

} // namespace plum
