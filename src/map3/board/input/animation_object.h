#pragma once

#include "engine/base/enum_names.h"
#include "engine/scene/component.h"

#include <memory>

namespace plum {

class Animator;

/// The groups of board objects that play their idle animation together.
NAMED_ENUM(IdleAnimationType, None, Pause, Crow, MagicalCrow, ChocolateJail, PastryBag, RescueFriend,
           Chameleon, ColorHVBomb, SimpleBomb, Rainbow, SmallCandy, GingermanUnderTile, MIlk, CandlewynExit,
           BringdownEntryExit, RailPortal, BoardLine, Hint);

/// The clips by which an idle animation starts, stops, and stands still.
inline constexpr auto kIdleAnimationName = "SetIdle";
inline constexpr auto kIdleStopAnimationName = "StopIdle";
inline constexpr auto kNoAnimationName = "NoMotion";

/// How one run of idle animations is played. All objects of the run share it.
struct AnimationProperty {
    static constexpr int kAllObjects = -1;

    /// How many idle triggers the run has handed out; each comes a little after the one before.
    int aniCount = 0;
    bool isLoop = false;
    /// Runs for each object.
    int numOfAni = 1;
    int numOfAniObj = kAllObjects;
    /// Seconds until the next run.
    float time = 0;
};

/// The base of chips, blocks and all else on the board that has an idle animation. Unless its kind loops by
/// itself, it stands still until the `AnimationController` tells it to play.
class AnimationObject : public Component {
public:
    virtual void PlayIdleAnimation(IdleAnimationType /*type*/,
                                   const std::shared_ptr<AnimationProperty>& /*prop*/) {}

    /// On the same object; may be missing. Set from `OnStart` on, or by a subclass before that.
    Ref<Animator> animator;
    IdleAnimationType aniType = IdleAnimationType::None;

protected:
    void OnStart() override;

    /// The usual `PlayIdleAnimation`: calls `FireIdleTrigger` at once when all objects play, else in its
    /// turn.
    void PlayIdleInTurn(std::shared_ptr<AnimationProperty> prop);
    /// Plays the clip "SetIdle". It is called only when there is an animator.
    virtual void FireIdleTrigger();

private:
    Routine ProcessIdleAnimation(std::shared_ptr<AnimationProperty> prop);
};

} // namespace plum
