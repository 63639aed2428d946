/*
 * Gives scene objects small behaviours that start from their own show, hide and start events.
 * Timed pieces hand their owner to the object pool, which does the waiting and the return. The
 * reveal and the jitter run as routines that spread their work over frames. The remaining helpers
 * act once per call: they pick an animator clip, flatten depth or set a draw order.
 */
#include "match3/pieces/effects/scene_props.h"

#include "boards/decoration.h"
#include "engine/effects/animator.h"
#include "engine/graphics/draw_group.h"
#include "match3/pieces/object_pool.h"

namespace plum {

REGISTER_COMPONENT(BaseRestore);
REGISTER_COMPONENT(EffectRestore);
REGISTER_COMPONENT(ObjectControl);
REGISTER_COMPONENT(Shake);
REGISTER_COMPONENT(ScaleAni);
REGISTER_COMPONENT(SpriteAutoFixScreenEdge);
REGISTER_COMPONENT(ParticleOnWidgetPanel);

void BaseRestore::Restore() {
    ObjectPool::Instance()->Restore(Owner());
}

void BaseRestore::SetRestoreTime(float seconds) {
    ObjectPool::Instance()->RestoreAfter(Owner(), seconds);
}

void EffectRestore::OnShow() {
    SetRestoreTime(RestoreTime);
}

void ObjectControl::OnShow() {
    StartRoutine(Activate());
}

void ObjectControl::OnHide() {
    StopAllRoutines();
    for (size_t index = m_ListObj.size(); index-- > 0;) {
        if (m_ListObj[index]) {
            m_ListObj[index]->SetActive(false);
        }
    }
}

// The first object goes on at once and each further one 0.1 s later, so three objects appear at 0,
// 0.1 and 0.2 s. An empty entry is skipped and costs no delay.
Routine ObjectControl::Activate() {
    constexpr float m_DelayTime = 0.1f;

    for (const Ref<SceneObject>& object : m_ListObj) {
        if (object) {
            object->SetActive(true);
            co_await Seconds(m_DelayTime);
        }
    }
}

// Kept as the rest position for every later jitter, so the object must already stand in its place
// when it is created.
void Shake::OnCreate() {
    obj_pos = Owner()->position;
}

void Shake::OnShow() {
    StartRoutine(Jitter(2));
}

Routine Shake::Jitter(float power) {
    constexpr float kSeconds = 1.2f;

    // Each jolt is added to the rest position and not to the last one, so the offsets never pile
    // up. `delta` sums the frame times: with frames of 0.5 s there are jolts at 0.5 and 1.0, and
    // 1.5 ends the loop.
    for (float delta = GameClock().DeltaTime(); delta <= kSeconds; delta += GameClock().DeltaTime()) {
        Owner()->position = obj_pos + Vec3(RandomJolt(1, power), 0);
        co_await NextFrame();
    }
    Owner()->position = obj_pos;
}

void ScaleAni::ScaleAnichk() {
    Owner()->GetComponent<Animator>()->Play("scale");
}

void ScaleAni::Scaleidlechk() {
    Owner()->GetComponent<Animator>()->Play("idle");
}

void SpriteAutoFixScreenEdge::Execute() {
    for (const FixObject& entry : topObj) {
        if (entry.fixObject) {
            entry.fixObject->SetWorldPosition(Vec3(Vec2(entry.fixObject->WorldPosition()), 0));
        }
    }
}

void ParticleOnWidgetPanel::OnStart() {
    // The search can find a group on this very object, which is then left as it is. Otherwise the
    // new group gets the panel's order plus one, so 4 becomes 5.
    if (const auto* panel = Owner()->GetComponentInParent<DrawGroup>(); panel && panel->Owner() != Owner()) {
        Owner()->AddComponent<DrawGroup>()->order = panel->order + 1;
    }
}

} // namespace plum
