#pragma once

#include "core/singleton.h"
#include "engine/scene/prefab_pool.h"

#include <string_view>

namespace plum {

/// The level scene's pool of cells, pieces, tiles and effects. A template is the name of a prefab.
class ObjectPool : public OptionalSingleton<ObjectPool, PrefabPool> {
public:
    /// False when the name is empty or already has a pool.
    bool CreatePool(std::string_view prefab, int initialPoolSize);

    /// An active copy under `parent`, for the caller to place; null for a missing prefab.
    SceneObject* GetObject(std::string_view prefab, SceneObject* parent);

    template <class T>
    T* GetObject(std::string_view prefab, SceneObject* parent) {
        SceneObject* object = GetObject(prefab, parent);
        return object ? object->GetComponent<T>() : nullptr;
    }

    /// Takes back every copy of one prefab.
    void Restore_Obj(std::string_view prefab);

    /// Takes back everything but the cells, also what still flies over the board of an earlier attempt.
    void Restore_All();
};

} // namespace plum
