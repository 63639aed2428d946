#pragma once

#include "engine/data/fields.h"
#include "engine/scene/scene_object.h"

#include <string>
#include <string_view>

namespace plum {

/// Builds the tree that `assets/prefabs/<name>.json` describes (see docs/prefabs.md) as the last child of
/// `parent`. Its creation hooks run inside the call. A missing or broken prefab is logged and returns null.
SceneObject* Instantiate(std::string_view name, SceneObject* parent = nullptr);

/// Builds a tree from a node that code put together; `origin` names it in messages.
SceneObject* InstantiateNode(const Json& node, SceneObject* parent = nullptr,
                             std::string_view origin = "code");

/// Builds a new, active copy of `sample` from its prefab data, as the last child of `parent` (by default the
/// sample's parent). Changes that code has made to the sample are not copied.
SceneObject* Clone(const SceneObject* sample, SceneObject* parent = nullptr);

/// Instantiates a prefab and returns the component on its root, or null.
template <class T>
T* Instantiate(std::string_view name, SceneObject* parent = nullptr) {
    SceneObject* root = Instantiate(name, parent);
    return root ? root->GetComponent<T>() : nullptr;
}

/// Clones the object of `sample` and returns the copy's component.
template <std::derived_from<Component> T>
T* Clone(const T* sample, SceneObject* parent = nullptr) {
    SceneObject* copy = Clone(sample->Owner(), parent);
    return copy ? copy->template GetComponent<T>() : nullptr;
}

template <class T>
T* Clone(const Ref<T>& sample, SceneObject* parent = nullptr) {
    return Clone(&*sample, parent);
}

} // namespace plum
