#pragma once

#include "engine/scene/binding.h"

#include <deque>
#include <string>

namespace plum {

/// Hands out copies of a sample that were made in advance. Unlike `PrefabPool`, it never takes them back.
class TemplatePool {
public:
    void PreCache(SceneObject* parent);
    /// Without a parent, the copy stands at the top of the scene.
    SceneObject* Create(SceneObject* parent = nullptr) const;
    /// An active copy: one made in advance, or else a new one at the top of the scene.
    SceneObject* Get();

    std::string name;
    Ref<SceneObject> sample;
    int prepoolCount = 0;

    FIELDS(TemplatePool, name, sample, prepoolCount);

private:
    std::deque<Ref<SceneObject>> activeQueue;
    std::deque<Ref<SceneObject>> inactiveQueue;
};

} // namespace plum
