#include "screens/level/after_win.h"

#include "core/records/player_data.h"
#include "core/scenes/scene_loader.h"
#include "core/tables/progression.h"
#include "events/collector/collector.h"
#include "events/garden/quest_rules.h"
#include "events/garden/race_rules.h"
#include "events/season_pass/season_pass.h"
#include "screens/level/level_passage.h"
#include "screens/level/level_start_popup.h"
#include "ui/popup/popup_system.h"

namespace plum {

namespace {

constexpr int kFeatureMilestone = 44;
constexpr int kMilestoneStep = 50;
constexpr int kLastMilestone = 900;

bool AwaitsIntroduction(const PlayerData& player) {
    return (SeasonPassUtility::Unlocked() && !player.seasonPassData.isIntroduce) ||
           (CollectorUtility::Available() && !player.collectorData.isIntroduce) ||
           (GardenRaceUtility::IsAvailable() && !player.gardenRaceData.isIntroduced) ||
           (GardenQuestUtility::IsAvailable() && !player.gardenQuestData.isIntroduced);
}

bool HasGardenResult() {
    return GardenRaceUtility::IsLoseRace() || GardenRaceUtility::IsWinRace() ||
           GardenQuestUtility::IsLoseQuest() || GardenQuestUtility::IsWinQuest();
}

} // namespace

bool CheckReturnHome() {
    const PlayerData& player = PlayerData::Current();
    const int level = player.match3Data.level;

    if (Progression::Instance().BoosterUnlockedAt(level) && player.itemUnlocked != level) {
        return true;
    }
    return AwaitsIntroduction(player) || HasGardenResult();
}

void LoadHomeDesignScene() {
    ++PlayerData::Current().m3LevelCounter;

    if (CheckReturnHome()) {
        LeaveLevelFor(LoadSceneUtility::HomeDesignSceneName);
        return;
    }

    auto* next = PopupSystem::GetOpenBuilder()
                     .SetType(PopupType::PopupGameStart)
                     .SetBackBlockerEvent(nullptr)
                     .Open<PopupGameStart>();
    if (next) {
        next->SetPlayNextLevel();
    }
}

void LogLevelMilestones(PlayerData& player) {
    const int level = player.match3Data.level;

    if (level >= kFeatureMilestone && !std::exchange(player.tempData.push_level_gequal44_event, true)) {
        LogMilestone("feature_selected_level_unlock_44");
    }
    if (level % kMilestoneStep == 0 && level <= kLastMilestone) {
        LogMilestone(fmt::format("unlock_level_{}{}", level, level == kLastMilestone ? "_end" : ""));
    }
}

} // namespace plum
