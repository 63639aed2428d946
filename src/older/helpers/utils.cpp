/*
 * Gathers unrelated helpers for flight direction, sprite visibility, layers, touch tests, JSON and
 * the system version. They keep no state between calls. The tree helpers work on an object and
 * what lies below it, while the touch test searches all root objects of the scene.
 */
#include "older/helpers/utils.h"

#include "engine/base/text.h"
#include "engine/data/resources.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/sprite_renderer.h"
#include "engine/input/touch_area.h"
#include "services/device.h"

namespace plum {

namespace {

// Missing or unreadable parts become 0 and parts after the third are ignored, so "15.2" gives 15,
// 2, 0. Arrays compare from the first number on, which puts 15.10 above 15.9.
std::array<int, 3> VersionNumbers(std::string_view version) {
    const std::vector<std::string_view> parts = Split(version, '.');
    std::array<int, 3> numbers{};
    for (size_t index = 0; index < std::min(parts.size(), numbers.size()); ++index) {
        numbers[index] = ParseInt(parts[index]).value_or(0);
    }
    return numbers;
}

bool IsUnder(const TouchArea& area, Vec2 screenPosition) {
    const Camera* camera = Camera::For(area.Owner());
    // The point is taken through the area's own camera into its local space, so an area without a
    // camera is never hit.
    return area.IsActiveAndEnabled() && camera &&
           area.Contains(area.Owner()->WorldToLocal(camera->ScreenToWorld(screenPosition)));
}

} // namespace

namespace Utils {

Routine LookAtTarget(Ref<SceneObject> object, float flyingTime) {
    // Empty in the first frame, when there is no earlier position to take a direction from.
    std::optional<Vec2> lastPosition;
    // The object is tested again after each frame, so the routine ends if the object has gone.
    for (float elapsed = 0; object && elapsed < flyingTime; elapsed += GameClock().DeltaTime()) {
        const Vec2 position = object->WorldPosition();
        if (lastPosition && position != *lastPosition) {
            // A point one step ahead in local space gives the angle relative to the present
            // rotation. The top lies at 90 degrees, so a point at angle 0 turns the object by -90.
            const Vec2 ahead = object->WorldToLocal(position + (position - *lastPosition));
            object->rotation += AngleOf(ahead) - 90;
        }
        lastPosition = position;
        co_await NextFrame();
    }
}

Vec3 Bezier(float t, Vec3 start, Vec3 point, Vec3 end) {
    return QuadraticBezier(start, point, end, Clamp01(t));
}

void EnableAllSpriteRenderer(const SceneObject* object) {
    if (!object) {
        return;
    }
    // Does not restore an earlier state: renderers that were off before DisableAllSpriteRenderer
    // come on too.
    for (SpriteRenderer* renderer : object->GetComponentsInChildren<SpriteRenderer>()) {
        renderer->SetEnabled(true);
    }
}

void DisableAllSpriteRenderer(const SceneObject* object) {
    if (!object) {
        return;
    }
    for (SpriteRenderer* renderer : object->GetComponentsInChildren<SpriteRenderer>()) {
        if (renderer->Owner()->IsActive()) {
            renderer->SetEnabled(false);
        }
    }
}

void SetLayers(SceneObject* object, LayerId layer) {
    object->ownLayer = layer;
    for (SceneObject* child : object->Children()) {
        SetLayers(child, layer);
    }
}

bool IsInterfaceHit(Vec2 screenPosition) {
    int hits = 0;
    for (const SceneObject* root : RootObjects()) {
        for (const TouchArea* area : root->GetComponentsInChildren<TouchArea>()) {
            hits += IsUnder(*area, screenPosition);
        }
    }
    return hits > 1;
}

std::string GetResourcesStringFile(std::string_view name) {
    return resources::Text(name);
}

std::string StringReplaceAt(std::string text, size_t index, char character) {
    if (index < text.size()) {
        text[index] = character;
    }
    return text;
}

Json::Map JsonToDict(std::string_view json) {
    // Text that cannot be parsed is replaced by a default Json instead of raising an error here.
    return Json::Parse(json).value_or(Json()).Members();
}

std::vector<std::pair<std::string, std::string>> JsonToWWWForm(std::string_view json) {
    std::vector<std::pair<std::string, std::string>> form;
    for (const auto& [key, value] : JsonToDict(json)) {
        // Null members are dropped and texts go in without quotes: {"a":1,"b":"x","c":null} gives
        // a=1 and b=x.
        if (!value.IsNull()) {
            form.emplace_back(key, value.IsText() ? value.AsText() : value.Dump());
        }
    }

    // An object whose members are all null also ends up here.
    if (form.empty()) {
        form.emplace_back("this post is null", "0");
    }
    return form;
}

void StartVibrate() {
    Service<DeviceService>().Vibrate();
}

bool IsEqualOrHighlIOSVersion(std::string_view version) {
    const std::string system = Service<DeviceService>().OperatingSystem();
    // The prefix must go so that the first part is a bare number: "iPhone OS 15.2.1" becomes 15,
    // 2, 1.
    return VersionNumbers(ReplaceAll(ReplaceAll(system, "iPhone OS ", ""), "iOS ", "")) >=
           VersionNumbers(version);
}

} // namespace Utils

} // namespace plum
