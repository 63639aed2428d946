#include "match3/scene/stage_level_engine.h"

#include "core/scenes/scene_loader.h"
#include "core/util/execute_utility.h"
#include "match3/engine/match_manager.h"
#include "match3/engine/mission_manager.h"
#include "match3/scene/goal_item.h"
#include "match3/stage/stage_data.h"

namespace plum {

std::string StageLevelEngine::SceneName() const {
    return LoadSceneUtility::Match3SceneName;
}

std::vector<GoalPicture> StageLevelEngine::GoalsOf(int level) const {
    const Stage stage = DataManager::LoadLevelStage(level);

    std::vector<GoalPicture> goals;
    for (const MissionInfo& goal : stage.missionInfo) {
        goals.push_back({GoalSprite(goal.kind), goal.count});
    }
    return goals;
}

void StageLevelEngine::HandOver(const HeadStart& headStart, std::function<void()> taken) {
    MatchManager* match = MatchManager::Instance();
    if (!match) {
        return;
    }

    // On a slow phone the cover opens before the level has set itself up, so this waits for its record.
    const auto isSetUp = [match] { return match->m_CSD != nullptr; };
    ExecuteUtility::ExecuteWithCondition(match, isSetUp, [match, headStart, taken] {
        for (const HeadStartBoosterType booster : headStart.boosters) {
            match->headStartBooster.at(static_cast<size_t>(booster)) = 1;
        }
        taken();
        if (headStart.extraMoves > 0) {
            MissionManager::Instance()->AD_MoveAddCnt(headStart.extraMoves);
        }
    });
}

} // namespace plum
