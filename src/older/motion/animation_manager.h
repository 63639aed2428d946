#pragma once

#include "core/singleton.h"
#include "older/motion/world_object_animation.h"

#include <vector>

namespace plum {

class MyTweenerActor;

/// Keeps the world map's decorations moving: it sets some of them looping, and now and then plays one of the
/// others that is near the camera. Put it above them in the tree, so that it is created first.
class AnimationManager : public OptionalSingleton<AnimationManager> {
public:
    /// Registers the shared effects, and with `RandomLoop` chooses the decorations that loop.
    void Init();
    /// Starts playing decorations at random.
    void OnPlay();
    std::vector<WorldObjectAnimation*> FIndNearObject() const;
    /// Whether that entry is an effect that is lent to others.
    bool IsObjectPool(int index) const;

    Ref<SceneObject> StageManager;
    std::vector<Ref<WorldObjectAnimation>> AnimationObjs;
    std::vector<Ref<MyTweenerActor>> EarlyEffectActors;
    float NestActorDelayTime = 0.5f;
    bool RandomLoop = false;
    /// Out of nine.
    int LoopPercent = 3;

    FIELDS(AnimationManager, StageManager, AnimationObjs, EarlyEffectActors, NestActorDelayTime, RandomLoop,
           LoopPercent);
    HANDLERS(OnPlay);

private:
    void OnCreate() override;

    Routine RandomActor();
};

} // namespace plum
