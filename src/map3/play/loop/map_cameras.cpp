#include "map3/play/loop/map_cameras.h"

#include "engine/base/log.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/render_target.h"

#include <cmath>

namespace plum {

REGISTER_COMPONENT(GameCameraSetup);
REGISTER_COMPONENT(CameraTargetDelegate);

namespace {

constexpr float kNarrowestAspect = 9.0f / 21;
constexpr float kWidestAspect = 3.0f / 4;
/// Below 1, so that the size falls quickly on the narrow side.
constexpr float kCameraSizePower = 0.3f;
constexpr float kCameraShiftLeft = 7;

} // namespace

float GameCameraSetup::SizeFor(float aspect) const {
    const float wideness = std::max(0.0f, (aspect - kNarrowestAspect) / (kWidestAspect - kNarrowestAspect));
    return maxSize + std::pow(wideness, kCameraSizePower) * (minSize - maxSize);
}

void GameCameraSetup::OnCreate() {
    Owner()->position.x -= kCameraShiftLeft;
    OnResize();
}

void GameCameraSetup::OnResize() {
    const Vec2 screen = Viewport().Size();
    const float size = SizeFor(screen.x / screen.y);

    Owner()->GetComponent<Camera>()->halfHeight = size;
    effectCamera->halfHeight = size;
}

void CameraTargetDelegate::OnCreate() {
    targetCamera->target = GetMaterial()->target = std::make_shared<RenderTarget>();

    const Vec2 view = 2.0f * Camera::For(Owner())->HalfExtents();
    LogInfo("renderHeight: {}", view.y);
    LogInfo("camera size: {} {}", view.x, view.y);
}

TargetImage* CameraTargetDelegate::GetMaterial() const {
    return Owner()->GetComponent<TargetImage>();
}

std::shared_ptr<RenderTarget> CameraTargetDelegate::GetTexture() const {
    return GetMaterial()->target;
}

} // namespace plum
