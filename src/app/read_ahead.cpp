#include "app/read_ahead.h"

#include "engine/data/resources.h"
#include "engine/graphics/renderer.h"
#include "engine/scene/prefab_library.h"

namespace plum {

void ReadAhead() {
    if (!PerGame<Renderer>().OpenDevice()) {
        return;
    }

    for (const std::string& name : resources::ListJsonBelow("prefabs")) {
        PrefabLibrary::Current().Prefab(name);
    }
    for (const std::string& name : resources::ListJsonBelow("art")) {
        resources::LoadJson("art/" + name + ".json");
    }
    for (const std::string& name : resources::ListJsonBelow("data")) {
        // Rooms and texts, in their folders, come with a scene or a language.
        if (name.find('/') == std::string::npos) {
            resources::LoadJson("data/" + name);
        }
    }
}

} // namespace plum
