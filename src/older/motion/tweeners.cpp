/*
 * Turns elapsed game time into eased values for scale, position or alpha, and plays groups of such
 * tweeners as a decoration. Each tweener's update computes a progress and hands the blended value
 * to the virtual Apply, which the subclasses replace. The decoration gathers its parts at the
 * start; each cycle then switches them on, rewinds the tweeners and waits, and the parts stay on
 * only if another round follows.
 */
#include "older/motion/tweeners.h"

#include "engine/graphics/graphic.h"

namespace plum {

REGISTER_COMPONENT(Tweener);
REGISTER_COMPONENT(PositionTweener);
REGISTER_COMPONENT(AlphaTweener);
REGISTER_COMPONENT(Older::spriteAlpha);
REGISTER_COMPONENT(MyTweenerActor);

namespace {

template <class Part>
void CollectIfEmpty(std::vector<Ref<Part>>& parts, const SceneObject* object) {
    // A list that was filled in beforehand is kept as it is.
    if (parts.empty()) {
        const std::vector<Part*> found = object->GetComponentsInChildren<Part>();
        parts.assign(found.begin(), found.end());
    }
}

} // namespace

void Tweener::ResetToBeginning() {
    time = 0;
    Apply(from);
}

void Tweener::Restart() {
    ResetToBeginning();
    SetEnabled(true);
}

void Tweener::OnUpdate() {
    time += GameClock().DeltaTime();
    // Without a positive duration the tweener counts as one full pass, so a single run finishes in
    // its first update.
    const float passes = duration > 0 ? time / duration : 1;
    // Ping-pong folds the passes into a there-and-back line: 0.5 gives 0.5, 1 gives 1, 1.5 gives
    // 0.5 and 2 gives 0.
    const float progress = pingPong ? 1 - std::abs(std::fmod(passes, 2.0f) - 1) : Clamp01(passes);
    Apply(Lerp(from, to, ease.Evaluate(progress)));

    if (!pingPong && passes >= 1) {
        SetEnabled(false);
    }
}

void Tweener::Apply(float value) {
    Owner()->SetScale(value);
}

void PositionTweener::Apply(float value) {
    Owner()->SetLocalPosition(Lerp(start, end, value));
}

void AlphaTweener::Apply(float value) {
    if (Graphic* graphic = Owner()->GetComponent<Graphic>()) {
        graphic->color.a = value;
    }
}

void Older::spriteAlpha::OnStart() {
    // An AlphaTweener must sit on the same object, as its settings are overwritten right away.
    ta = Owner()->GetComponent<AlphaTweener>();
    ta->from = -1;
    ta->to = 1;
    ta->duration = 0.2f;
}

void MyTweenerActor::OnStart() {
    constexpr float kRestAfterPingPong = 0.1f;

    CollectIfEmpty(Tweeners, Owner());
    CollectIfEmpty(Images, Owner());
    if (RepeatTime == -1 && !Tweeners.empty()) {
        const Tweener& first = *Tweeners.front();
        // A ping-pong tweener of 0.5 seconds gives 2 * 0.5 + 0.1 = 1.1.
        RepeatTime = first.pingPong ? 2 * first.duration + kRestAfterPingPong : first.duration;
    }

    for (Tweener* tweener : Tweeners) {
        // A tweener that was already off stays off, and a lent decoration rests with all of them
        // off.
        tweener->SetEnabled(tweener->IsEnabled() && !IsPublicObj);
    }
    if (IsLoop) {
        Actor();
    }
}

void MyTweenerActor::Actor() {
    if (!Tweeners.empty() && !Images.empty()) {
        WorldObjectAnimation::Actor();
    }
}

Routine MyTweenerActor::Cycle() {
    Owner()->SetScale(Size);
    SetPartsEnabled(true);
    for (Tweener* tweener : Tweeners) {
        // A tweener that has finished keeps its elapsed time, so without the rewind it would end
        // again in its next update.
        tweener->ResetToBeginning();
    }

    co_await Seconds(RepeatTime);
    SetPartsEnabled(IsLoop);
}

void MyTweenerActor::SetPartsEnabled(bool on) {
    for (Tweener* tweener : Tweeners) {
        tweener->SetEnabled(on);
    }
    for (Graphic* image : Images) {
        image->SetEnabled(on);
    }
}

} // namespace plum
