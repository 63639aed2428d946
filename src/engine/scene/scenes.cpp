#include "engine/scene/scenes.h"

#include "engine/scene/prefab_builder.h"
#include "engine/scene/world.h"
#include "engine/tween/tween.h"

namespace plum {

void Scenes::Load(std::string name, bool holdActivation) {
    pending = Pending{std::move(name), holdActivation};
}

void Scenes::AllowActivation() {
    if (pending) {
        pending->held = false;
    }
}

void Scenes::LoadNow(const std::string& name) {
    // A scene that cannot be read leaves the player in the one they are in.
    const PrefabLibrary::Node nodes = PrefabLibrary::Current().Scene(name);
    if (!nodes) {
        return;
    }

    World::Current().DestroyScene();
    leaving.Raise();
    KillAllTweens();
    activeName = name;

    PrefabBuilder builder("scenes/" + name);
    for (const Json& node : nodes->Items()) {
        builder.Add(PrefabLibrary::Node(nodes, &node), nullptr);
    }
    builder.Finish();
    // An object that destroyed itself in `OnCreate`, such as a singleton's second copy, must not be started.
    World::Current().DestroyDoomed();
    loaded.Raise();
}

float Scenes::Progress() const {
    if (!pending) {
        return 1;
    }
    return pending->read ? 0.9f : 0;
}

void Scenes::FinishFrame() {
    if (!pending) {
        return;
    }

    if (!pending->held) {
        LoadNow(std::exchange(pending, std::nullopt)->name);
    } else if (!std::exchange(pending->read, true)) {
        PrefabLibrary::Current().Scene(pending->name);
    }
}

} // namespace plum
