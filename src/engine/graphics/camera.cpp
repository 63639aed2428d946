#include "engine/graphics/camera.h"

#include "engine/game.h"
#include "engine/graphics/renderer.h"

#include <cmath>

namespace plum {
namespace {

constexpr float kWidestShape = 3.0f / 4;
constexpr float kNarrowestShape = 9.0f / 21;

/// Radians a second along each axis. Neither is a multiple of the other, so the shake shows no pattern.
constexpr Vec2 kShakeSpeed{71, 93};

/// All cameras in the order of their creation, including inactive ones.
struct Cameras {
    std::vector<Ref<Camera>> all;
};

} // namespace

REGISTER_COMPONENT(Camera);

Rect Viewport() {
    const Vec2 screen = Game::Current().ScreenSize();
    const Vec2 size = glm::min(screen, glm::round(Vec2(screen.y * kWidestShape, screen.x / kNarrowestShape)));
    const Vec2 corner = glm::floor((screen - size) * 0.5f);
    return {corner, corner + size};
}

Camera::Camera() {
    std::vector<Ref<Camera>>& all = PerGame<Cameras>().all;
    std::erase_if(all, [](const Ref<Camera>& camera) { return !camera; });
    all.emplace_back(this);
}

Camera* Camera::Main() {
    return ForLayer(LayerNamed("world"));
}

Camera* Camera::For(const SceneObject* object) {
    return object ? ForLayer(object->Layer()) : nullptr;
}

Camera* Camera::ForLayer(LayerId layer) {
    const auto rank = [](const Camera* camera) { return std::pair(camera->IsSwitchedOn(), camera->order); };
    Camera* best = nullptr;
    for (Camera* camera : PerGame<Cameras>().all) {
        if (camera && camera->Owner() && camera->Draws(layer) && (!best || rank(camera) >= rank(best))) {
            best = camera;
        }
    }
    return best;
}

void Camera::ListActive(std::vector<Camera*>& list) {
    list.clear();
    for (Camera* camera : PerGame<Cameras>().all) {
        if (camera && camera->IsActiveAndEnabled()) {
            list.insert(std::ranges::upper_bound(list, camera->order, {}, &Camera::order), camera);
        }
    }
}

bool Camera::Draws(LayerId layer) const {
    return std::ranges::any_of(layers, [&](const std::string& name) { return LayerNamed(name) == layer; });
}

/// Unlike `IsActiveAndEnabled`, this is already right while the tree is being built.
bool Camera::IsSwitchedOn() const {
    for (const SceneObject* object = Owner(); object; object = object->Parent()) {
        if (!object->IsActiveSelf()) {
            return false;
        }
    }
    return IsEnabled();
}

Vec2 Camera::HalfExtents() const {
    const Vec2 pixels = Viewport().Size();
    const float shape = pixels.x / pixels.y;
    const float height = std::max(halfHeight, minHalfWidth / shape);
    return {height * shape, height};
}

Rect Camera::WorldView() const {
    return Rect::Around(Owner()->WorldPosition(), 2.0f * HalfExtents());
}

float Camera::PixelsPerUnit() const {
    return Viewport().Size().y / (2 * HalfExtents().y);
}

Vec2 Camera::WorldToScreen(Vec2 world) const {
    return Viewport().Center() + (world - Vec2(Owner()->WorldPosition())) * PixelsPerUnit();
}

Vec2 Camera::ScreenToWorld(Vec2 screen) const {
    return Vec2(Owner()->WorldPosition()) + (screen - Viewport().Center()) / PixelsPerUnit();
}

Vec2 Camera::PointSeenBy(const Camera* other, Vec2 world) const {
    return other && other != this ? ScreenToWorld(other->WorldToScreen(world)) : world;
}

void Camera::Shake(float strength, float seconds) {
    shakeStrength = strength;
    shakeSeconds = seconds;
    shakeStart = GameClock().Time();
}

Vec2 Camera::ShakeOffset() const {
    const auto elapsed = static_cast<float>(GameClock().Time() - shakeStart);
    if (elapsed >= shakeSeconds) {
        return Vec2(0);
    }
    const Vec2 angle = kShakeSpeed * elapsed;
    return Vec2(std::sin(angle.x), std::sin(angle.y)) * shakeStrength * (1 - elapsed / shakeSeconds);
}

void Camera::Capture(std::shared_ptr<RenderTarget> into) {
    PerGame<Renderer>().Capture(*this, std::move(into));
}

Vec3 PositionSeenFrom(const SceneObject* viewer, const SceneObject* object) {
    const Vec2 world = object->WorldPosition();
    const Camera* camera = Camera::For(viewer);
    return Vec3(camera ? camera->PointSeenBy(Camera::For(object), world) : world, 0);
}

} // namespace plum
