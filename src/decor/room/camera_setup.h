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
    /// The widest aspect ratio that is shown in full, and the half-height used for it.
    Vec2 maxCameraRatio{21, 9};
    float minCameraOrthoSize = 25;

    float HalfHeightFor(float aspect) const;

    FIELDS(CameraLimits, minCameraRatio, maxCameraOrthoSize, maxCameraRatio, minCameraOrthoSize);
};

/// Add it to a room that needs other camera limits than the scene's.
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
