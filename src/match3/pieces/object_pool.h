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

    /// Called at every level start, and does nothing. The cells are pooled objects too, and they return their
    /// pieces and tiles themselves.
    void Restore_All() {}
};

} // namespace plum
