#pragma once

#include "core/singleton.h"
#include "map3/board/input/animation_object.h"
#include "map3/board/level/map_enums.h"

#include <memory>
#include <span>
#include <vector>

namespace plum {

/// Lets the goal objects of a level play their idle animations, one kind after another. It outlives scenes.
class AnimationController : public ComponentSingleton<AnimationController> {
public:
    enum class QueueType {
        Loop,
        Goal
    };

    struct Entry {
        IdleAnimationType type = IdleAnimationType::None;
        std::shared_ptr<AnimationProperty> property;
    };

    /// The step between the idle triggers of one run, in seconds.
    static constexpr float AnimationTerm = 0.1f;

    AnimationController();

    /// Only the goal queue is played. Objects of a kind in the loop queue keep moving by themselves.
    void RegistAnimation(IdleAnimationType aniType, QueueType queueType, int count, float pauseTime = 0,
                         int numOfAniObj = AnimationProperty::kAllObjects);
    /// For the goals of the goal panel, in its order.
    void RegistGoalAnimation(std::span<const CollectBlockType> goals);
    bool IsRegistedLoopAnimation(IdleAnimationType type) const;
    const std::vector<Entry>& GetQueueByOrder(QueueType queueType) const;

    /// Plays the goal queue over and over, from the first time that the board has rested for a second.
    void ProcessAnimation();
    void ClearAnimationQueueGoalAndStopAllCoroutines();
    static void PlayAnimation(const Entry& entry);

private:
    Routine PlayGoalQueue();

    std::vector<Entry> animationQueueGoal;
    std::vector<Entry> animationQueueLoop;
};

} // namespace plum
