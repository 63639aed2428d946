#include "whole/hand.h"

#include "engine/game.h"
#include "engine/scene/scene_object.h"

namespace plum {

namespace {

bool HasActive(const std::vector<SceneObject*>& objects, std::string_view name) {
    return std::ranges::any_of(objects, [name](const SceneObject* object) {
        return object->IsActive() && (object->name == name || HasActive(object->Children(), name));
    });
}

} // namespace

bool Hand::Try(std::string_view name) {
    // A quick check first: most names that are tried do not exist at all.
    if (!HasActive(RootObjects(), name.substr(name.rfind('/') + 1)) || !CanPress(name)) {
        return false;
    }

    LogInfo("> presses {}", name);
    Tap(name);
    return true;
}

bool Hand::TryAny(std::initializer_list<std::string_view> names) {
    return std::ranges::any_of(names, [this](std::string_view name) { return Try(name); });
}

void Hand::TapAt(Vec2 share) {
    LogInfo("> taps at {:.2f}, {:.2f}", share.x, share.y);
    Tap(share * Game::Current().ScreenSize());
}

} // namespace plum
