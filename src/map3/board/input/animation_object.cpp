/*
 * Holds an object still until its kind is played, then spreads the clips of a limited run over
 * time by numbers drawn from the shared AnimationProperty.
 */
#include "map3/board/input/animation_object.h"

#include "engine/effects/animator.h"
#include "engine/effects/particle_system.h"
#include "map3/board/input/animation_controller.h"

namespace plum {

void AnimationObject::OnStart() {
    animator = Owner()->GetComponent<Animator>();
    if (aniType == IdleAnimationType::None ||
        AnimationController::Instance().IsRegistedLoopAnimation(aniType)) {
        return;
    }

    if (animator) {
        animator->Play(kNoAnimationName);
    }
    for (ParticleSystem* particles : Owner()->GetComponentsInChildren<ParticleSystem>()) {
        particles->autoplay = false;
        particles->loop = false;
        particles->Stop();
    }
}

void AnimationObject::PlayIdleInTurn(std::shared_ptr<AnimationProperty> prop) {
    if (!animator) {
        return;
    }

    if (prop->numOfAniObj == AnimationProperty::kAllObjects) {
        FireIdleTrigger();
    } else {
        StartRoutine(ProcessIdleAnimation(std::move(prop)));
    }
}

void AnimationObject::FireIdleTrigger() {
    animator->Play(kIdleAnimationName);
}

Routine AnimationObject::ProcessIdleAnimation(std::shared_ptr<AnimationProperty> prop) {
    for (int run = 0; run < prop->numOfAni; ++run) {
        const int turn = ++prop->aniCount;
        // Five objects draw turns 1 to 5 and start after 0.1 to 0.5 seconds. The first then draws
        // turn 6 and waits 0.6 seconds more, so its second run starts at 0.7.
        co_await Seconds(AnimationController::AnimationTerm * static_cast<float>(turn));
        FireIdleTrigger();
    }
}

} // namespace plum
