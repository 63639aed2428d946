#include "map3/play/flights/throw_collect_item.h"

#include "engine/graphics/sprite_renderer.h"

#include <cmath>

namespace plum {

REGISTER_COMPONENT(ThrownCollectCandy);
REGISTER_COMPONENT(ThrownCollectLiteChip);
REGISTER_COMPONENT(ThrownCollectGinger);
REGISTER_COMPONENT(ThrownCollectBringdown);

namespace {

/// How much a piece has grown halfway through its flight.
constexpr float kThrownPieceSwell = 0.4f;
constexpr float kThrownFigureSwell = 0.25f;
/// The height at which a figure arrives, in world units.
constexpr float kThrownFigureHeight = 60;

/// A point between the target (0) and the start (1), raised by `height`.
Vec3 RaisedPointOfFlight(Vec3 begin, Vec3 target, float shareFromTarget, float height) {
    const Vec3 point = Lerp(target, begin, shareFromTarget);
    return {point.x, point.y + height, begin.z};
}

} // namespace

float FlightArc(float progress) {
    const float fromMiddle = 2 * progress - 1;
    return 1 - fromMiddle * fromMiddle;
}

void ThrowCollectItem::SetupAnimation(Vec3 begin, Vec3 target, float duration, float delayTime) {
    beginPosition = begin;
    targetPosition = target;
    Prepare(duration);
    StartRoutine(FlyToTarget(duration, delayTime));
}

Vec2 ThrowCollectItem::PlaceAt(float progress) const {
    return QuadraticBezier(beginPosition, controlPosition, targetPosition, progress);
}

Routine ThrowCollectItem::FlyToTarget(float duration, float delayTime) {
    co_await Seconds(delayTime);

    for (float elapsed = 0; elapsed < duration;) {
        elapsed += GameClock().DeltaTime();
        const float progress = std::min(elapsed / duration, 1.0f);

        // Of two pieces that cross, the one further up and to the right lies on top.
        const Vec2 place = PlaceAt(progress);
        Owner()->position = Vec3(place, -0.01f * (place.x + place.y) - 5);
        Pose(progress);
        co_await NextFrame();
    }
}

void ThrownCollectCandy::Prepare(float duration) {
    controlPosition = RaisedPointOfFlight(beginPosition, targetPosition, 0.35f, 275);
    // Two turns for each second, rounded, so that it lands upright.
    rotationSpeed = std::nearbyint(duration) * 720 / duration;
}

void ThrownCollectCandy::Pose(float progress) {
    Owner()->SetScale(1 + kThrownPieceSwell * FlightArc(progress));
    Owner()->rotation += rotationSpeed * GameClock().DeltaTime();
}

void ThrownCollectLiteChip::Prepare(float) {
    controlPosition = beginPosition + Vec3(0, 225, 0);
}

void ThrownCollectLiteChip::Pose(float progress) {
    Owner()->SetScale(1 + kThrownPieceSwell * FlightArc(progress));
}

void ThrownCollectGinger::Prepare(float) {
    controlPosition = RaisedPointOfFlight(beginPosition, targetPosition, 0.7f, 150);

    const auto* picture = Owner()->Child(0)->GetComponentInChildren<SpriteRenderer>();
    startScale = Owner()->scale.x;
    goalScale = kThrownFigureHeight / picture->WorldBounds().Size().y * startScale;
}

void ThrownCollectGinger::Pose(float progress) {
    const float largest = startScale * (1 + kThrownFigureSwell);
    Owner()->SetScale(Lerp(progress < 0.5f ? startScale : goalScale, largest, FlightArc(progress)));
}

Vec2 ThrownCollectBringdown::PlaceAt(float progress) const {
    const float left = 1 - progress;
    return Lerp(beginPosition, targetPosition, 1 - left * left);
}

} // namespace plum
