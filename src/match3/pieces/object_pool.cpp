/*
 * Gives the level a pool by prefab name on top of `PrefabPool`, which does the actual taking and
 * restoring.
 */
#include "match3/pieces/object_pool.h"

#include "engine/scene/binding.h"
#include "match3/engine/cells/board.h"

namespace plum {

REGISTER_COMPONENT(ObjectPool);

bool ObjectPool::CreatePool(std::string_view prefab, int initialPoolSize) {
    // A prefab that already has copies is left as it is, whatever size is asked for.
    if (prefab.empty() || !CopiesOf(prefab).empty()) {
        return false;
    }
    Prepare(prefab, initialPoolSize);
    return true;
}

SceneObject* ObjectPool::GetObject(std::string_view prefab, SceneObject* parent) {
    return Take(prefab, parent);
}

void ObjectPool::Restore_Obj(std::string_view prefab) {
    for (SceneObject* copy : CopiesOf(prefab)) {
        Restore(copy);
    }
}

void ObjectPool::Restore_All() {
    // The predicate picks what stays out: objects with a `Board`.
    RestoreAll([](const SceneObject& copy) { return copy.GetComponent<Board>() != nullptr; });
}

} // namespace plum
