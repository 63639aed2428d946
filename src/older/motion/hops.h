#pragma once

// The world-object animations that move their object up and down.

#include "older/motion/world_object_animation.h"

#include <string>

namespace plum {

class MyTweenerActor;

/// Moves its object along the vertical, and puts it back when it is hidden.
class HoppingAnimation : public WorldObjectAnimation {
public:
    /// The moves keep to whole units.
    bool Snapping = false;

    FIELDS_EXTENDING(HoppingAnimation, WorldObjectAnimation, Snapping);

protected:
    void OnCreate() override;
    void OnHide() override;

    void MoveBy(int height, float seconds);

private:
    Vec3 m_StartPos{0};
};

/// Sinks and rises again, and may play a shared effect as it rises.
class Dounce : public HoppingAnimation {
public:
    /// Also does nothing during the random delay before a run.
    void Actor() override;
    /// `m_DelayTime`, or with `RandomStartDelay` a random share of it.
    float DelayTime() const;

    Ref<MyTweenerActor> Effect;
    /// Names one of the `EffectActors()`, for when `Effect` is not set.
    std::string EffectName;
    float EffectSize = 1;
    int UpMove = 5;
    int DownMove = 5;
    float m_DelayTime = 0.1f;
    float RepeatTime = 1;
    bool RandomStartDelay = false;

    FIELDS_EXTENDING(Dounce, HoppingAnimation, Effect, EffectName, EffectSize, UpMove, DownMove, m_DelayTime,
                     RepeatTime, RandomStartDelay);

private:
    void OnStart() override { Init(); }

    void OnHide() override;
    Routine Cycle() override;

    void Init();
    void EffectActor();

    RoutineHandle startDelay;
};

/// Squashes, jumps, and squashes again as it lands. It needs a `Spring` beside it.
class Jump : public HoppingAnimation {
public:
    void Actor() override;

    int UpMove = 10;
    int DownMove = 10;
    float DelayTime = 0.2f;
    float RepeatTime = 0.6f;

    FIELDS_EXTENDING(Jump, HoppingAnimation, UpMove, DownMove, DelayTime, RepeatTime);

private:
    void OnCreate() override;
    Routine Cycle() override;

    Routine SpringActor();
    float SquashSeconds() const;

    Ref<Spring> m_Spring;
};

} // namespace plum
