#include "engine/graphics/draw_list.h"

#include "engine/graphics/canvas_group.h"
#include "engine/graphics/clipping.h"
#include "engine/graphics/draw_group.h"

namespace plum {

void DrawList::Collect() {
    items.clear();
    keys.clear();
    masks.clear();
    visited = 0;

    const State top{.layer = LayerNamed("world")};
    for (const SceneObject* root : RootObjects()) {
        Visit(*root, top, nullptr);
    }
    std::ranges::sort(keys, std::less());
}

void DrawList::Visit(const SceneObject& object, State state, const SortKey* group) {
    if (!object.IsActive()) {
        return;
    }

    const int unit = visited++;
    state.toWorld = state.toWorld * object.LocalToParent();
    state.depth += object.position.z;
    if (object.ownLayer != SceneObject::kParentsLayer) {
        state.layer = object.ownLayer;
    }

    SortKey ownGroup;
    const Mask* mask = nullptr;
    graphics.clear();
    for (const auto& component : object.Components()) {
        auto* part = component->IsEnabled() ? dynamic_cast<DrawComponent*>(component.get()) : nullptr;
        if (!part) {
            continue;
        }
        switch (part->role) {
        case DrawComponent::Role::Graphic: graphics.push_back(static_cast<Graphic*>(part)); break;
        case DrawComponent::Role::Mask: mask = static_cast<Mask*>(part); break;
        case DrawComponent::Role::DrawGroup:
            ownGroup = {static_cast<DrawGroup*>(part)->order, -state.depth, unit};
            group = &ownGroup;
            break;
        case DrawComponent::Role::CanvasGroup:
            state.opacity *= Clamp01(static_cast<CanvasGroup*>(part)->alpha);
            state.grey |= static_cast<CanvasGroup*>(part)->grey;
            break;
        case DrawComponent::Role::ClipRect:
            state.clip = state.clip.Intersection(static_cast<ClipRect*>(part)->WorldArea());
            break;
        }
    }
    if (state.opacity <= 0 || state.clip.IsEmpty()) {
        return;
    }

    for (Graphic* graphic : graphics) {
        if (graphic->color.a > 0) {
            SortKey key = group ? *group : SortKey{graphic->order, -state.depth, unit};
            key.item = static_cast<int>(items.size());
            keys.push_back(key);
            items.push_back({graphic, state});
        }
    }

    if (mask) {
        masks.push_back({mask, state});
        state.mask = static_cast<int>(masks.size()) - 1;
    }
    for (const SceneObject* child : object.Children()) {
        Visit(*child, state, group);
    }
}

} // namespace plum
