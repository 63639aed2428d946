#pragma once

#include "engine/scene/binding.h"

#include <string>

namespace plum {

class Animator;

/// Lets data start a clip of its object's animator. No template uses it yet.
class ChipAnimationEvent : public Component {
public:
    void PlayAnimation(const std::string& name);

    HANDLERS(PlayAnimation);

private:
    Ref<Animator> aniComponent;
};

/// Holds a time that a designer tried out for the rainbow's throw. Nothing reads it.
struct RainbowBombTestEffect : Component {
    float ThrowTime = 0.4f;

    FIELDS(RainbowBombTestEffect, ThrowTime);
};

} // namespace plum
