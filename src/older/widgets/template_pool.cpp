#include "older/widgets/template_pool.h"

#include "engine/scene/prefab.h"

namespace plum {

void TemplatePool::PreCache(SceneObject* parent) {
    if (name.empty()) {
        name = sample->name;
    }

    for (int count = 0; count < prepoolCount; ++count) {
        SceneObject* copy = Create(parent);
        copy->name = name;
        copy->SetActive(false);
        inactiveQueue.emplace_back(copy);
    }
}

SceneObject* TemplatePool::Create(SceneObject* parent) const {
    SceneObject* copy = Clone(sample, parent);
    if (!parent) {
        copy->SetParent(nullptr, false);
    }
    return copy;
}

SceneObject* TemplatePool::Get() {
    if (inactiveQueue.empty()) {
        return activeQueue.emplace_back(Create());
    }

    activeQueue.push_back(inactiveQueue.front());
    inactiveQueue.pop_front();
    activeQueue.back()->SetActive(true);
    return activeQueue.back();
}

} // namespace plum
