#include "engine/ui/layout.h"

#include <limits>

namespace plum {

REGISTER_COMPONENT(Row);
REGISTER_COMPONENT(Column);
REGISTER_COMPONENT(Grid);

namespace {

bool TakesRoom(const SceneObject* child) {
    return child->IsActiveSelf() && !child->IsDoomed();
}

/// The share of the spare room that goes before the children.
float ShareBefore(LayoutAlign align) {
    return static_cast<float>(align) / 2;
}

} // namespace

void LayoutGroup::Arrange() {
    SceneObject* group = Owner();
    if (!HasChanged() || group->IsDoomed()) {
        return;
    }

    items.clear();
    for (SceneObject* child : group->Children()) {
        if (TakesRoom(child)) {
            items.push_back({child, child->RectSize()});
        }
    }

    Vec2 needed(0);
    for (size_t first = 0; first < items.size(); first += ItemsPerLine()) {
        const Vec2 line = LineSize(LineFrom(first));
        needed = {std::max(needed.x, line.x), needed.y + line.y + (first > 0 ? spacing.y : 0)};
    }

    if (fit) {
        const int axis = FittedAxis();
        group->size[axis] += needed[axis] + 2 * padding[axis] - group->RectSize()[axis];
    }
    arrangedSize = group->RectSize();

    const Rect rect = group->LocalRect();
    const Vec2 room = arrangedSize - 2.0f * padding;
    float top = rect.max.y - padding.y - (room.y - needed.y) * ShareBefore(alignY);
    for (size_t first = 0; first < items.size(); first += ItemsPerLine()) {
        const std::span<const Item> line = LineFrom(first);
        const Vec2 size = LineSize(line);
        PlaceLine(line, {rect.min.x + padding.x + (room.x - size.x) * ShareBefore(alignX), top});
        top -= size.y + spacing.y;
    }

    if (auto* outer = fit && group->Parent() ? group->Parent()->GetComponent<LayoutGroup>() : nullptr) {
        outer->Arrange();
    }
}

void LayoutGroup::OnLoaded() {
    Arrange();
}

void LayoutGroup::OnLateUpdate() {
    Arrange();
}

bool LayoutGroup::HasChanged() const {
    size_t count = 0;
    for (const SceneObject* child : Owner()->Children()) {
        if (!TakesRoom(child)) {
            continue;
        }
        if (count == items.size() || items[count].object != child || items[count].size != child->RectSize()) {
            return true;
        }
        ++count;
    }
    return count != items.size() || arrangedSize != Owner()->RectSize();
}

std::span<const LayoutGroup::Item> LayoutGroup::LineFrom(size_t first) const {
    return std::span(items).subspan(first, std::min<size_t>(ItemsPerLine(), items.size() - first));
}

Vec2 LayoutGroup::LineSize(std::span<const Item> line) const {
    Vec2 size(-spacing.x, 0);
    for (const Item& item : line) {
        size = {size.x + spacing.x + item.size.x, std::max(size.y, item.size.y)};
    }
    return size;
}

void LayoutGroup::PlaceLine(std::span<const Item> line, Vec2 corner) const {
    const float height = LineSize(line).y;

    for (const Item& item : line) {
        const float top = corner.y - (height - item.size.y) * ShareBefore(alignY);
        const Vec2 pivot = Vec2(corner.x, top - item.size.y) + item.object->pivot * item.size;
        item.object->position += Vec3(pivot - item.object->LocalToParent().origin, 0);
        corner.x += item.size.x + spacing.x;
    }
}

int Row::ItemsPerLine() const {
    return std::numeric_limits<int>::max();
}

void ArrangeLayouts(SceneObject* root) {
    for (SceneObject* child : root->Children()) {
        ArrangeLayouts(child);
    }
    if (auto* group = root->GetComponent<LayoutGroup>(); group && group->IsEnabled()) {
        group->Arrange();
    }
}

} // namespace plum
