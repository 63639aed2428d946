/*
 * Looks up pools by the name of the object that owns them, walking the trees below all root
 * objects.
 */
#include "older/helpers/pool_manager.h"

#include "engine/scene/prefab_pool.h"
#include "engine/scene/scene_object.h"

namespace plum {

namespace {

// The first match wins, and the name must match exactly, so renaming the pool's object makes this
// return null.
PrefabPool* FindPool(std::string_view name) {
    for (const SceneObject* root : RootObjects()) {
        for (PrefabPool* pool : root->GetComponentsInChildren<PrefabPool>()) {
            if (pool->Owner()->name == name) {
                return pool;
            }
        }
    }
    return nullptr;
}

} // namespace

namespace PoolManager {

PrefabPool* PoolGameBlocks() {
    return FindPool("Blocks");
}

PrefabPool* PoolGameEffect() {
    return FindPool("GameEffect");
}

PrefabPool* PoolGamePlaying() {
    return FindPool("GamePlaying");
}

bool IsEnablePoolGameBlocks() {
    // Runs the full search again.
    return PoolGameBlocks() != nullptr;
}

bool IsEnablePoolGameEffect() {
    return PoolGameEffect() != nullptr;
}

} // namespace PoolManager

} // namespace plum
