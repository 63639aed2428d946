#pragma once

#include "engine/scene/binding.h"

#include <memory>
#include <string>
#include <vector>

namespace plum {

/// The assets of one room: the rows of `assets/data/rooms/<name>.json`, expanded into an object tree, which
/// draws from the atlas of the same name. Only the looks that stand in the room are loaded.
class RoomBundle {
public:
    /// Null when the file is missing or faulty.
    static std::shared_ptr<RoomBundle> Load(const std::string& name);

    /// Builds the room at the top of the scene.
    SceneObject* InstantiateRoom();
    void DestroyInstances();

private:
    std::string name;
    Json room;
    std::vector<Ref<SceneObject>> instances;
};

} // namespace plum
