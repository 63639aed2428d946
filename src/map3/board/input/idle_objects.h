#pragma once

// The fixtures of the board that have an idle animation. The controller plays only that of the trapped
// characters; the others play only when they are called directly.

#include "engine/data/fields.h"
#include "map3/board/input/animation_object.h"

#include <string>

namespace plum {

/// Its idle animation is the particles of its children.
class IdleParticles : public AnimationObject {
public:
    void PlayIdleAnimation(IdleAnimationType type, const std::shared_ptr<AnimationProperty>& prop) override;

protected:
    explicit IdleParticles(IdleAnimationType type) { aniType = type; }
};

class AnimationBoardLine : public IdleParticles {
public:
    AnimationBoardLine() : IdleParticles(IdleAnimationType::BoardLine) {}
};

class AnimationMilk : public IdleParticles {
public:
    AnimationMilk() : IdleParticles(IdleAnimationType::MIlk) {}
};

class AnimationRailPortal : public IdleParticles {
public:
    AnimationRailPortal() : IdleParticles(IdleAnimationType::RailPortal) {}
};

/// The sign where bring-down pieces enter. Its idle animation restarts the clips of its children.
class AnimationBringdownEntry : public AnimationObject {
public:
    AnimationBringdownEntry() { aniType = IdleAnimationType::BringdownEntryExit; }

    void PlayIdleAnimation(IdleAnimationType type, const std::shared_ptr<AnimationProperty>& prop) override;
};

class AnimationBringdownExit : public AnimationBringdownEntry {};

class AnimationCandlewynExit : public AnimationObject {
public:
    AnimationCandlewynExit() { aniType = IdleAnimationType::CandlewynExit; }

    void PlayIdleAnimation(IdleAnimationType type, const std::shared_ptr<AnimationProperty>& prop) override;
};

/// A trapped figure. It wriggles in its turn, unless it is standing up to leave.
class AnimationGingermanUnderTile : public AnimationObject {
public:
    AnimationGingermanUnderTile() { aniType = IdleAnimationType::GingermanUnderTile; }

    void PlayIdleAnimation(IdleAnimationType type, const std::shared_ptr<AnimationProperty>& prop) override;

private:
    void FireIdleTrigger() override;
};

/// Plays a clip of its object's animator again and again, with `delay` seconds from start to start.
class TweenLoopAnimation : public Component {
public:
    std::string clip;
    float delay = 1;

    FIELDS(TweenLoopAnimation, clip, delay);

private:
    void OnStart() override;

    Routine Replay(Ref<Animator> animator);
};

} // namespace plum
