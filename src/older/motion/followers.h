#pragma once

#include "engine/scene/binding.h"

namespace plum {

class MotionPath;

/// Keeps its object at the place of another.
class Follow : public Component {
public:
    Ref<SceneObject> FollowObj;

    FIELDS(Follow, FollowObj);

private:
    void OnUpdate() override;
};

/// Travels along a path at even speed, facing the way it goes. Without `loop` it disables itself at the end.
class FollowMotionPath : public Component {
public:
    void StageSetting() {}

    Ref<MotionPath> motionPath;
    float startPosition = 0;
    /// In the path's units a second.
    float speed = 0;
    bool loop = false;
    /// Where it is, from 0 at the path's start to 1 at its end.
    float uv = 0;
    float frequency = 0;
    Ref<SceneObject> StageItem;

    FIELDS(FollowMotionPath, motionPath, startPosition, speed, loop, frequency, StageItem);

private:
    void OnStart() override;
    void OnUpdate() override;
};

} // namespace plum
