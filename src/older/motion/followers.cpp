/*
 * Moves its objects anew in each update: one component copies another object's world position, the
 * other advances a share of a path's length and reads both place and heading from it.
 */
#include "older/motion/followers.h"

#include "older/motion/motion_path.h"

namespace plum {

REGISTER_COMPONENT(Follow);
REGISTER_COMPONENT(FollowMotionPath);

void Follow::OnUpdate() {
    if (FollowObj) {
        Owner()->SetWorldPosition(FollowObj->WorldPosition());
    }
}

void FollowMotionPath::OnStart() {
    uv = startPosition;
    if (!motionPath) {
        SetEnabled(false);
    }
}

void FollowMotionPath::OnUpdate() {
    uv += speed / motionPath->length() * GameClock().DeltaTime();
    if (loop) {
        // fmod keeps the sign, so a negative share is lifted by one first: -0.1 becomes 0.9, while
        // 1.1 becomes 0.1.
        uv = std::fmod(uv < 0 ? uv + 1 : uv, 1.0f);
    } else if (uv > 1) {
        SetEnabled(false);
    }

    const Vec2 heading = motionPath->NormalOnNormalizedPath(uv);
    Owner()->SetWorldPosition(motionPath->PointOnNormalizedPath(uv));
    Owner()->rotation += AngleOf(speed > 0 ? heading : -heading) - Owner()->WorldRotation();
}

} // namespace plum
