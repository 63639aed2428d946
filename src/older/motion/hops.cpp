/*
 * Moves objects up and down with routines that start relative tweens and wait out their time. The
 * base class remembers the starting position, owns the tweens and undoes both on hiding; the two
 * motions supply the cycle. One may wait a random time before its run and play a borrowed effect
 * as it rises, the other times its hop around the spring beside it.
 */
#include "older/motion/hops.h"

#include "engine/base/random.h"
#include "engine/scene/prefab.h"
#include "engine/tween/tween.h"
#include "older/motion/tweeners.h"

namespace plum {

REGISTER_COMPONENT(Dounce);
REGISTER_COMPONENT(Jump);

void HoppingAnimation::OnCreate() {
    m_StartPos = Owner()->position;
}

void HoppingAnimation::OnHide() {
    WorldObjectAnimation::OnHide();
    // The tweens go first, so that none moves the object again after it is put back.
    KillTweens(this);
    if (m_StartPos != Vec3(0)) {
        Owner()->position = m_StartPos;
    }
}

void HoppingAnimation::MoveBy(int height, float seconds) {
    // The height is added to where the object is. Naming this component as owner is what lets
    // OnHide kill the tween.
    const Tween move =
        TweenLocalMoveY(Owner(), static_cast<float>(height), seconds).SetRelative().SetOwner(this);
    if (Snapping) {
        move.OnUpdate([this] { Owner()->position.y = std::round(Owner()->position.y); });
    }
}

void Dounce::Init() {
    auto* shared = dynamic_cast<MyTweenerActor*>(FindEffectActor(EffectName));
    if (!Effect && shared) {
        // Playing an effect moves it onto the object that plays it, so a looping user needs its
        // own copy.
        Effect = IsLoop ? Clone(shared, Owner()) : shared;
    }
}

float Dounce::DelayTime() const {
    return RandomStartDelay ? LooksRandom().Range(0.0f, m_DelayTime) : m_DelayTime;
}

void Dounce::Actor() {
    if (!RandomStartDelay) {
        WorldObjectAnimation::Actor();
    } else if (Owner()->IsActive() && !m_IsPlay && !startDelay.IsRunning()) {
        startDelay = After(LooksRandom().Range(0.0f, RepeatTime + m_DelayTime),
                           [this] { WorldObjectAnimation::Actor(); });
    }
}

void Dounce::OnHide() {
    // The base class stops only a run that has begun, so a start still waiting is dropped here.
    startDelay.Stop();
    HoppingAnimation::OnHide();
}

Routine Dounce::Cycle() {
    // The cycle ends as the rise begins, so this wait also covers the previous run's rising tween.
    co_await Seconds(DelayTime() + RepeatTime);
    MoveBy(-DownMove, RepeatTime);

    co_await Seconds(RepeatTime);
    MoveBy(UpMove, RepeatTime);
    EffectActor();
}

void Dounce::EffectActor() {
    if (!Effect || Effect->IsPlay()) {
        return;
    }

    // The effect is stretched over the rise and the pause after it: a delay of 0.1 and a
    // RepeatTime of 1 give 1.1 seconds. A random delay is drawn afresh here.
    Effect->RepeatTime = DelayTime() + RepeatTime;
    for (Tweener* tweener : Effect->Tweeners) {
        tweener->duration = Effect->RepeatTime;
    }
    Effect->Size = EffectSize;
    PlayEffectOn(Effect, Owner());
}

void Jump::OnCreate() {
    HoppingAnimation::OnCreate();
    m_Spring = Owner()->GetComponent<Spring>();
}

void Jump::Actor() {
    // The cycle reads its timing from the spring, so without one no run starts.
    if (m_Spring) {
        WorldObjectAnimation::Actor();
    }
}

Routine Jump::Cycle() {
    co_await Seconds(DelayTime);
    co_await SpringActor();

    MoveBy(UpMove, RepeatTime);
    co_await Seconds(RepeatTime);

    // The landing squash begins while it is still falling.
    MoveBy(-DownMove, RepeatTime);
    // With a RepeatTime of 0.6 and a spring's of 0.2, this waits 0.2 seconds, and the squash's 0.4
    // end together with the fall.
    co_await Seconds(RepeatTime - SquashSeconds());
    co_await SpringActor();
}

Routine Jump::SpringActor() {
    const bool loops = std::exchange(m_Spring->IsLoop, false);
    m_Spring->Actor();
    m_Spring->IsLoop = loops;
    co_await Seconds(SquashSeconds());
}

float Jump::SquashSeconds() const {
    // A spring waits one RepeatTime before it shrinks and another while it does; its recovery
    // starts when this time is over.
    return 2 * m_Spring->RepeatTime;
}

} // namespace plum
