#pragma once

// Small repeating motions that a designer puts on decorations. No rule calls them.

#include "engine/scene/binding.h"

#include <map>
#include <string>

namespace plum {

/// A motion that runs once when it is asked to, or over and over while it is shown.
class WorldObjectAnimation : public Component {
public:
    virtual bool IsPlay() const { return m_IsPlay; }

    /// Starts one run, unless one is under way or the object is hidden.
    virtual void Actor();

    void SetLoop(bool isLoop) { IsLoop = IsCantLoop ? IsLoop : isLoop; }

    bool Active() const { return IsEnabled(); }

    void Enable() { SetEnabled(true); }

    void Disable() { SetEnabled(false); }

    bool IsCantLoop = false;
    bool IsLoop = false;

    FIELDS(WorldObjectAnimation, IsLoop, IsCantLoop);

protected:
    void OnShow() override;
    void OnHide() override;

    /// One run. While `IsLoop` is set the next one follows.
    virtual Routine Cycle();

    bool m_IsPlay = false;

private:
    Routine Repeat();

    RoutineHandle running;
};

/// Squashes its height and recovers.
class Spring : public WorldObjectAnimation {
public:
    float MaxScale = 1;
    float MinScale = 0.9f;
    float DelayTime = 0;
    float RepeatTime = 0.2f;

    FIELDS_EXTENDING(Spring, WorldObjectAnimation, MaxScale, MinScale, DelayTime, RepeatTime);

private:
    void OnCreate() override;
    void OnHide() override;
    Routine Cycle() override;
    void ScaleTo(float height);

    Vec2 m_StartScale{0};
};

/// Turns round to face the other way.
class Reverse : public WorldObjectAnimation {
public:
    float DelayTime = 1;
    float RepeatTime = 0.1f;

    FIELDS_EXTENDING(Reverse, WorldObjectAnimation, DelayTime, RepeatTime);

private:
    void OnCreate() override;
    void OnHide() override;
    Routine Cycle() override;

    float width = 1;
};

/// Rocks an object, by default its own, between two angles.
class Rocking : public WorldObjectAnimation {
public:
    Ref<SceneObject> Terget;
    int RotateZ_Max = 10;
    int RotateZ_Min = -10;
    float DelayTime = 0.1f;
    float RepeatTime = 1;

    FIELDS_EXTENDING(Rocking, WorldObjectAnimation, Terget, RotateZ_Max, RotateZ_Min, DelayTime, RepeatTime);

private:
    void OnCreate() override;
    void OnHide() override;
    Routine Cycle() override;

    Vec3 m_StartPos{0};
};

/// The effect animations that a scene's decorations share, by name.
std::map<std::string, Ref<WorldObjectAnimation>, std::less<>>& EffectActors();
/// Null for a name that is not registered, or whose object has gone with its scene.
WorldObjectAnimation* FindEffectActor(std::string_view name);
/// Moves an effect onto an object, and plays it there.
void PlayEffectOn(WorldObjectAnimation* effect, SceneObject* place);

/// Plays one of the shared effect animations at its place; a looping one gets a copy of its own.
class EffectActpr : public WorldObjectAnimation {
public:
    bool IsPlay() const override { return AnimationActor ? AnimationActor->IsPlay() : m_IsPlay; }

    void Actor() override;

    std::string EffectName;
    /// Where the effect plays; by default on this object.
    Ref<SceneObject> Pivot;

    FIELDS_EXTENDING(EffectActpr, WorldObjectAnimation, EffectName, Pivot);

private:
    void OnStart() override;

    Ref<WorldObjectAnimation> AnimationActor;
};

} // namespace plum
