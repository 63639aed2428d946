#pragma once

#include "core/scenes/level_engine.h"

namespace plum {

/// Answers the popups for the stage engine.
class StageLevelEngine : public LevelEngine {
public:
    std::string SceneName() const override;
    std::vector<GoalPicture> GoalsOf(int level) const override;
    void HandOver(const HeadStart& headStart, std::function<void()> taken) override;
};

} // namespace plum
