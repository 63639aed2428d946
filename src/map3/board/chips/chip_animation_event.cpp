/*
 * Starts a clip by name on the owner's animator, which is looked up when needed and kept; without
 * one, nothing happens.
 */
#include "map3/board/chips/chip_animation_event.h"

#include "engine/effects/animator.h"

namespace plum {

REGISTER_COMPONENT(ChipAnimationEvent);
REGISTER_COMPONENT(RainbowBombTestEffect);

void ChipAnimationEvent::PlayAnimation(const std::string& name) {
    if (!aniComponent) {
        aniComponent = Owner()->GetComponent<Animator>();
    }
    if (aniComponent) {
        aniComponent->Play(name);
    }
}

} // namespace plum
