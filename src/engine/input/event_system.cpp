#include "engine/input/event_system.h"

#include "engine/base/per_game.h"
#include "engine/scene/binding.h"
#include "engine/scene/scenes.h"

namespace plum {
namespace {

struct SceneTouches : Object {
    SceneTouches() {
        GameScenes().loaded.Add(this, [this] { taken = true; });
    }

    bool taken = true;
};

} // namespace

REGISTER_COMPONENT(EventSystem);

bool EventSystem::TakesTouches() {
    return PerGame<SceneTouches>().taken;
}

void EventSystem::OnDestroy() {
    PerGame<SceneTouches>().taken = false;
}

} // namespace plum
