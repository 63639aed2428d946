#pragma once

#include "engine/scene/binding.h"
#include "engine/tween/ease.h"

#include <functional>

namespace plum {

class ParticleSystem;

/// A stream of coins or gems that sags from the currency bar to what they pay for (prefabs "ui/flying_coins"
/// and "ui/flying_gems"). Its measures suit the home screen, whose camera sees 70 units from top to bottom.
class FlyingCoinsController : public Component {
public:
    /// From `sourceTransform`. Gives the seconds until `onComplete`, so that a counter can keep pace.
    float StartWithTarget(Vec2 target, std::function<void()> onComplete);
    /// From the point last given to `SetSourcePosition`.
    float StartWithSource(Vec2 target, std::function<void()> onComplete);

    void SetSourcePosition(Vec2 source) { startPoint = source; }

    Ref<SceneObject> sourceTransform;

private:
    Routine FollowPath(std::function<void()> onComplete);
    void PlaceAt(float fraction);

    Curve curveEvaluator;
    Ref<ParticleSystem> coinParticleSystem;
    Ref<ParticleSystem> contactParticleSystem;

    FIELDS(FlyingCoinsController, sourceTransform, curveEvaluator, coinParticleSystem, contactParticleSystem);

    float duration = 0;
    Vec2 startPoint{0};
    Vec2 endPoint{0};
    /// From the straight line to the path, half-way.
    Vec2 bend{0};
};

} // namespace plum
