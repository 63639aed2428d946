#include "decor/room/camera_setup.h"

#include "engine/graphics/camera.h"

namespace plum {

REGISTER_COMPONENT(RoomFitScreen);
REGISTER_COMPONENT(CameraSetup);

float CameraLimits::HalfHeightFor(float aspect) const {
    return std::min(maxCameraOrthoSize, maxCameraRatio.x / maxCameraRatio.y * minCameraOrthoSize / aspect);
}

void CameraSetup::Execute(const CameraLimits& limits) {
    limitsInUse = limits;
    const Vec2 view = Viewport().Size();
    for (const Ref<Camera>& camera : cameras) {
        camera->halfHeight = limits.HalfHeightFor(view.x / view.y);
    }
}

} // namespace plum
