/*
 * Moves objects along quadratic curves in two ways: TweenArc returns a tween that the caller can
 * shape further, while FlyToCollect starts a routine that also shrinks the object, plays a sound
 * and reports the landing.
 */
#include "ui/effects/collect_flight.h"

#include "core/sound/audio.h"
#include "ui/popup/popup_system.h"

namespace plum {

namespace {

constexpr float kLandingScale = 0.5f;

Routine Fly(Ref<SceneObject> item, Vec3 target, std::function<void()> onArrival, float delay) {
    if (delay > 0) {
        co_await Seconds(delay);
    }
    // The item may have been destroyed during the delay.
    if (!item) {
        co_return;
    }

    const Vec3 start = item->WorldPosition();
    // The control point has the target's x and the start's y: from (0, 0) to (10, 20) it is (10,
    // 0), so the flight leaves sideways and arrives vertically.
    const Vec3 control(target.x, start.y, start.z);
    const float startScale = item->scale.x;

    for (float progress = 0; item && progress < 1;) {
        // The cap at 1 makes the last step land exactly on target, however long the frame was.
        progress = std::min(progress + GameClock().DeltaTime() / kCollectFlightSeconds, 1.0f);
        item->SetWorldPosition(QuadraticBezier(start, control, target, progress));
        item->SetScale(startScale * Lerp(1.0f, kLandingScale, progress));
        co_await NextFrame();
    }

    if (item) {
        AudioManager::Play_SFX(AudioClipId::AddReward);
        Invoke(onArrival);
    }
}

} // namespace

Tween TweenArc(SceneObject* object, Vec3 control, Vec3 target, float seconds) {
    const Vec3 start = object->WorldPosition();
    const auto place = [=](float progress) {
        object->SetWorldPosition(QuadraticBezier(start, control, target, progress));
    };
    return TweenValue(object, 0, 1, seconds, place).SetEase(Ease::Linear);
}

RoutineHandle FlyToCollect(SceneObject* item, Vec3 target, std::function<void()> onArrival, float delay) {
    return PopupSystem::Instance().StartRoutine(Fly(item, target, std::move(onArrival), delay));
}

} // namespace plum
