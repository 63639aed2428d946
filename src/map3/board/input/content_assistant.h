#pragma once

#include "engine/scene/scene_object.h"

#include <string_view>

/// Makes the board objects that are not pooled. Their owner destroys them.
namespace plum::ContentAssistant {

/// A new copy of a named template under `parent`, at its origin. An unknown name is logged and returns null.
SceneObject* GetItem(std::string_view key, SceneObject* parent);
/// At a local position, turned by `degrees`.
SceneObject* GetItem(std::string_view key, SceneObject* parent, Vec2 position, float degrees = 0);

template <class T>
T* GetItem(std::string_view key, SceneObject* parent) {
    SceneObject* copy = GetItem(key, parent);
    return copy ? copy->GetComponent<T>() : nullptr;
}

} // namespace plum::ContentAssistant
