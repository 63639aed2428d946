/*
 * Flies the owner, with its coin particles, along a bent path from startPoint to endPoint. Both
 * start methods meet in StartWithSource, which works out the duration and the bend before
 * FollowPath begins to use them. These values are shared members, so one controller can carry one
 * flight at a time.
 */
#include "ui/effects/flying_coins.h"

#include "engine/base/event.h"
#include "engine/effects/particle_system.h"

namespace plum {

REGISTER_COMPONENT(FlyingCoinsController);

namespace {

/// From this distance on, a flight takes the longest time.
constexpr float kFullDistance = 40;
constexpr float kShortestSeconds = 0.6f;
constexpr float kLongestSeconds = 0.75f;

} // namespace

float FlyingCoinsController::StartWithTarget(Vec2 target, std::function<void()> onComplete) {
    startPoint = sourceTransform->WorldPosition();
    return StartWithSource(target, std::move(onComplete));
}

float FlyingCoinsController::StartWithSource(Vec2 target, std::function<void()> onComplete) {
    endPoint = target;
    const Vec2 way = endPoint - startPoint;
    const float reach = glm::length(way) / kFullDistance;
    // A distance of 20 gives 0.375 seconds, raised to 0.6. The time only grows between 32 and 40
    // units.
    duration = std::clamp(reach * kLongestSeconds, kShortestSeconds, kLongestSeconds);

    // A way of length zero has no direction and cannot be normalized.
    const Vec2 normal = reach > 0 ? glm::normalize(Vec2(-way.y, way.x)) : Vec2(0);
    const float outRange = std::clamp((reach - 0.3f) * 12, 2.0f, 8.0f);
    // The sign follows the direction of travel, so the path sags towards negative y both to the
    // left and to the right.
    bend = normal * (way.x < 0 ? outRange : -outRange);

    Owner()->SetWorldPosition(startPoint);
    PlayParticles(coinParticleSystem->Owner());
    StartRoutine(FollowPath(std::move(onComplete)));
    return duration;
}

Routine FlyingCoinsController::FollowPath(std::function<void()> onComplete) {
    co_await NextFrame();

    for (float time = 0; time < duration;) {
        time += GameClock().DeltaTime();
        PlaceAt(std::min(time / duration, 1.0f));
        co_await NextFrame();
    }
    co_await NextFrame();

    StopParticles(coinParticleSystem->Owner());
    PlayParticles(contactParticleSystem->Owner());
    Invoke(onComplete);
}

void FlyingCoinsController::PlaceAt(float fraction) {
    const float remaining = curveEvaluator.Evaluate(1 - fraction);
    const float along = 1 - remaining * remaining;
    const float fromMiddle = 2 * along - 1;
    // The bend is full at the middle and zero at both ends: along 0.75 gives fromMiddle 0.5 and
    // three quarters of the bend.
    const Vec2 point = Lerp(startPoint, endPoint, Clamp01(along)) + bend * (1 - fromMiddle * fromMiddle);

    Owner()->rotation = AngleOf(point - startPoint);
    Owner()->SetWorldPosition(point);
}

} // namespace plum
