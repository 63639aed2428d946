/*
 * Makes the fixtures of the board show their idle animations, by playing particles, replaying
 * child animators or firing the idle trigger. The trapped figure goes through PlayIdleInTurn, and
 * its own FireIdleTrigger holds the trigger back during two clips. TweenLoopAnimation takes no
 * idle call: it starts a routine in OnStart and replays its clip on a timer.
 */
#include "map3/board/input/idle_objects.h"

#include "engine/effects/animator.h"
#include "engine/effects/particle_system.h"

namespace plum {

REGISTER_COMPONENT(AnimationBoardLine);
REGISTER_COMPONENT(AnimationMilk);
REGISTER_COMPONENT(AnimationRailPortal);
REGISTER_COMPONENT(AnimationBringdownEntry);
REGISTER_COMPONENT(AnimationBringdownExit);
REGISTER_COMPONENT(AnimationCandlewynExit);
REGISTER_COMPONENT(AnimationGingermanUnderTile);
REGISTER_COMPONENT(TweenLoopAnimation);

void IdleParticles::PlayIdleAnimation(IdleAnimationType, const std::shared_ptr<AnimationProperty>&) {
    PlayParticles(Owner());
}

void AnimationBringdownEntry::PlayIdleAnimation(IdleAnimationType,
                                                const std::shared_ptr<AnimationProperty>&) {
    for (Animator* part : Owner()->GetComponentsInChildren<Animator>()) {
        part->Play(part->autoplay);
    }
}

void AnimationCandlewynExit::PlayIdleAnimation(IdleAnimationType, const std::shared_ptr<AnimationProperty>&) {
    if (animator) {
        FireIdleTrigger();
    }
}

void AnimationGingermanUnderTile::PlayIdleAnimation(IdleAnimationType,
                                                    const std::shared_ptr<AnimationProperty>& prop) {
    PlayIdleInTurn(prop);
}

void AnimationGingermanUnderTile::FireIdleTrigger() {
    // During either clip the trigger is dropped, not postponed, so a wriggle cannot break into the
    // figure's leaving.
    const bool isFreed = animator->ClipName() == "Rotation" || animator->ClipName() == "NoRotation";
    if (!isFreed) {
        AnimationObject::FireIdleTrigger();
    }
}

void TweenLoopAnimation::OnStart() {
    if (Animator* animator = Owner()->GetComponent<Animator>()) {
        StartRoutine(Replay(animator));
    }
}

Routine TweenLoopAnimation::Replay(Ref<Animator> animator) {
    while (true) {
        // The wait comes first, so the first replay follows OnStart by one `delay`.
        co_await Seconds(delay);
        animator->Play(clip);
    }
}

} // namespace plum
