#pragma once

#include "engine/scene/binding.h"

#include <vector>

namespace plum {

class Camera;

/// How much of a room the cameras may show.
struct CameraLimits {
    Vec2 minCameraRatio{4, 3};
    /// The largest half-height, in world units.
    float maxCameraOrthoSize = 35;
    /// The widest shape of screen that is shown whole, and the half-height it gets.
    Vec2 maxCameraRatio{21, 9};
    float minCameraOrthoSize = 25;

    float HalfHeightFor(float aspect) const;

    FIELDS(CameraLimits, minCameraRatio, maxCameraOrthoSize, maxCameraRatio, minCameraOrthoSize);
};

/// On a room that wants other limits than the scene's.
class RoomFitScreen : public Component, public CameraLimits {
public:
    FIELDS_EXTENDING(RoomFitScreen, CameraLimits);
};

/// Fits the home screen's cameras to the screen.
class CameraSetup : public Component, public CameraLimits {
public:
    void Execute() { Execute(*this); }

    void Execute(const CameraLimits& limits);

    std::vector<Ref<Camera>> cameras;

    FIELDS_EXTENDING(CameraSetup, CameraLimits, cameras);

private:
    void OnResize() override { Execute(limitsInUse); }

    CameraLimits limitsInUse;
};

} // namespace plum
