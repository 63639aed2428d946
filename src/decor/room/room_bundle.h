#pragma once

#include "engine/scene/binding.h"

#include <memory>
#include <string>
#include <vector>

namespace plum {

/// All that one room is made of: the compact rows of `assets/data/rooms/<name>.json`, expanded into a tree
/// of objects, and the atlas of the same name, which is held for as long as an instance stands.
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
