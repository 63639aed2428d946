/*
 * Runs small motions as routines that can be stopped, and lends named effects to the objects that
 * want them. Actor starts a routine that awaits the virtual Cycle once, and again for as long as
 * the loop flag is set. Hiding stops that routine, and the subclasses then kill their tweens and
 * restore what they had recorded. A shared effect is found by name, moved onto its user and
 * started there through the same Actor.
 */
#include "older/motion/world_object_animation.h"

#include "engine/base/per_game.h"
#include "engine/scene/prefab.h"
#include "engine/tween/tween.h"

namespace plum {

REGISTER_COMPONENT(Spring);
REGISTER_COMPONENT(Reverse);
REGISTER_COMPONENT(Rocking);
REGISTER_COMPONENT(EffectActpr);

void WorldObjectAnimation::Actor() {
    if (Owner()->IsActive() && !m_IsPlay) {
        // Set before the routine starts, so that the clearing at the end of Repeat comes last.
        m_IsPlay = true;
        running = StartRoutine(Repeat());
    }
}

Routine WorldObjectAnimation::Repeat() {
    do {
        // The loop flag is read after each run, so clearing it lets the current run finish.
        co_await Cycle();
    } while (IsLoop);
    m_IsPlay = false;
}

Routine WorldObjectAnimation::Cycle() {
    // Waiting a frame keeps a looping animation without a cycle of its own from spinning for ever.
    co_await NextFrame();
}

void WorldObjectAnimation::OnShow() {
    if (IsLoop) {
        Actor();
    }
}

void WorldObjectAnimation::OnHide() {
    running.Stop();
    // A stopped routine does not reach the end of Repeat, and with the flag left set Actor would
    // refuse every later start.
    m_IsPlay = false;
}

void Spring::OnCreate() {
    m_StartScale = Owner()->scale;
}

void Spring::OnHide() {
    WorldObjectAnimation::OnHide();
    KillTweens(this);
    if (m_StartScale != Vec2(0)) {
        Owner()->scale = m_StartScale;
    }
}

void Spring::ScaleTo(float height) {
    TweenField(this, Owner()->scale.y, height, RepeatTime);
}

Routine Spring::Cycle() {
    // The cycle ends just as the recovery tween starts, so in a loop this wait lets it finish
    // before the next squash.
    co_await Seconds(RepeatTime);
    ScaleTo(MinScale);
    co_await Seconds(RepeatTime);
    ScaleTo(MaxScale);
    if (IsLoop && DelayTime > 0) {
        co_await Seconds(DelayTime);
    }
}

void Reverse::OnCreate() {
    // Kept without its sign, so that each turn aims at the full width on the other side: from a
    // scale of -1 to 1, and from 1 to -1.
    width = std::abs(Owner()->scale.x);
}

void Reverse::OnHide() {
    WorldObjectAnimation::OnHide();
    KillTweens(this);
}

Routine Reverse::Cycle() {
    co_await Seconds(RepeatTime);

    // Seen flat, a half turn about the upright axis is a mirroring.
    TweenField(this, Owner()->scale.x, Owner()->scale.x < 0 ? width : -width, RepeatTime);
    if (IsLoop) {
        co_await Seconds(DelayTime);
    }
}

void Rocking::OnCreate() {
    m_StartPos = Owner()->position;
    if (!Terget) {
        Terget = Owner();
    }
}

void Rocking::OnHide() {
    WorldObjectAnimation::OnHide();
    if (m_StartPos != Vec3(0)) {
        Owner()->position = m_StartPos;
    }
    // The rotation tweens are started on the target, which may be another object, so they are
    // killed through it.
    if (Terget) {
        KillTweens(Terget);
    }
}

Routine Rocking::Cycle() {
    // RepeatTime covers the previous run's last swing, and DelayTime is the rest after it: 1.1
    // seconds with the defaults.
    co_await Seconds(DelayTime + RepeatTime);
    TweenRotate(Terget, static_cast<float>(RotateZ_Min), RepeatTime);
    co_await Seconds(RepeatTime);
    TweenRotate(Terget, static_cast<float>(RotateZ_Max), RepeatTime);
}

std::map<std::string, Ref<WorldObjectAnimation>, std::less<>>& EffectActors() {
    return PerGame<std::map<std::string, Ref<WorldObjectAnimation>, std::less<>>>();
}

WorldObjectAnimation* FindEffectActor(std::string_view name) {
    const auto entry = EffectActors().find(name);
    return entry == EffectActors().end() ? nullptr : entry->second.Get();
}

void PlayEffectOn(WorldObjectAnimation* effect, SceneObject* place) {
    SceneObject* object = effect->Owner();
    object->SetParent(place);
    // The placing is reset after the change of parent, so that it is relative to the new one.
    object->position = Vec3(0);
    object->rotation = 0;
    object->SetScale(1);
    effect->Actor();
}

void EffectActpr::OnStart() {
    WorldObjectAnimation* shared = FindEffectActor(EffectName);
    if (!shared) {
        return;
    }

    AnimationActor = IsLoop ? Clone(shared, Owner()) : shared;
    // The effect's own routine does the repeating, so it has to carry the flag.
    AnimationActor->IsLoop = IsLoop;
    if (IsLoop) {
        Actor();
    }
}

void EffectActpr::Actor() {
    // A shared effect that is playing for another object counts as playing here too, so it is not
    // pulled away in mid-run.
    if (AnimationActor && !IsPlay()) {
        PlayEffectOn(AnimationActor, Pivot ? Pivot.Get() : Owner());
    }
}

} // namespace plum
