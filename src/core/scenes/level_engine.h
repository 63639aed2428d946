#pragma once

#include "core/enums.h"
#include "engine/graphics/sprite.h"

#include <functional>
#include <string>
#include <vector>

namespace plum {

/// One goal as a popup shows it.
struct GoalPicture {
    Sprite icon;
    int count = 0;
};

/// What the player has chosen to start a level with.
struct HeadStart {
    std::vector<HeadStartBoosterType> boosters;
    /// From a rewarded ad.
    int extraMoves = 0;
};

/// What the popups need from the match-3 engine that plays the levels: `Service<LevelEngine>()`. This is the
/// stage engine, unless the map engine's scene has been opened in this run.
class LevelEngine {
public:
    virtual ~LevelEngine() = default;

    virtual std::string SceneName() const = 0;
    virtual std::vector<GoalPicture> GoalsOf(int level) const = 0;
    /// Applies the head start to the level that has just been loaded, then calls `taken`. If there is no
    /// level, `taken` is never called.
    virtual void HandOver(const HeadStart& headStart, std::function<void()> taken) = 0;
};

} // namespace plum
