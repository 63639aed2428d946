#pragma once

#include "engine/scene/binding.h"
#include "engine/tween/ease.h"

#include <functional>

namespace plum {

class ParticleSystem;

/// A stream of coins or gems that flies in a curve from the currency bar to the item being bought (prefabs
/// "ui/flying_coins" and "ui/flying_gems"). Its sizes suit the home screen, whose camera is 70 units high.
class FlyingCoinsController : public Component {
public:
    /// Starts at `sourceTransform`. Returns the seconds until `onComplete`, for timing a counter.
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
    /// The offset of the path's middle from the straight line.
    Vec2 bend{0};
};

} // namespace plum
