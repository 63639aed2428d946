#include "engine/scene/game_object.h"

#include "engine/base/log.h"
#include "engine/scene/world.h"

#include <algorithm>

namespace plum {
namespace {

constexpr LayerId kWorldLayer = 0;

/// Breadth first, so that of two objects with one name the nearer is found.
GameObject* FindNearest(std::vector<GameObject*> queue, std::string_view path) {
    const size_t slash = path.find('/');
    const std::string_view name = path.substr(0, slash);

    for (size_t index = 0; index < queue.size(); ++index) {
        GameObject* object = queue[index];
        if (object->name == name) {
            GameObject* match =
                slash == std::string_view::npos ? object : object->Find(path.substr(slash + 1));
            if (match) {
                return match;
            }
        }
        queue.insert(queue.end(), object->Children().begin(), object->Children().end());
    }
    return nullptr;
}

} // namespace

LayerId LayerNamed(std::string_view name) {
    static std::vector<std::string> names{"world"};
    const auto known = std::ranges::find(names, name);
    if (known != names.end()) {
        return static_cast<LayerId>(known - names.begin());
    }

    names.emplace_back(name);
    return static_cast<LayerId>(names.size() - 1);
}

GameObject::~GameObject() {
    // One by one, so that a destructor that looks at its neighbours finds only living ones.
    while (!components.empty()) {
        const std::unique_ptr<Component> last = std::move(components.back());
        components.pop_back();
    }
}

GameObject* GameObject::Create(std::string name, GameObject* parent) {
    GameObject* object = World::Current().NewObject(std::move(name), parent);
    World::Current().RefreshActive(object);
    return object;
}

void GameObject::Destroy() {
    if (!std::exchange(doomed, true)) {
        World::Current().Doom(this);
    }
}

bool GameObject::IsDoomed() const {
    return doomed || (parent && parent->IsDoomed());
}

void GameObject::KeepAcrossScenes() {
    if (parent) {
        ownLayer = Layer();
        SetParent(nullptr);
    }
    kept = true;
}

void GameObject::SetActive(bool on) {
    if (std::exchange(activeSelf, on) != on) {
        World::Current().RefreshActive(this);
    }
}

void GameObject::SetParent(GameObject* newParent, bool keepWorldPlace) {
    if (newParent == parent) {
        return;
    }
    if (newParent && newParent->IsInside(this)) {
        LogError("{} cannot become a child of its own descendant", Path());
        return;
    }

    const Vec3 worldPosition = WorldPosition();
    const Vec2 worldScale = WorldScale();
    const float worldRotation = WorldRotation();

    std::erase(Siblings(), this);
    parent = newParent;
    Siblings().push_back(this);

    if (keepWorldPlace) {
        const Vec2 parentScale = parent ? parent->WorldScale() : Vec2(1);
        if (parentScale.x != 0 && parentScale.y != 0) {
            scale = worldScale / parentScale;
        }
        rotation = worldRotation - (parent ? parent->WorldRotation() : 0);
        SetWorldPosition(worldPosition);
    }
    World::Current().RefreshActive(this);
}

int GameObject::SiblingIndex() const {
    return static_cast<int>(std::ranges::find(Siblings(), this) - Siblings().begin());
}

void GameObject::SetSiblingIndex(int index) {
    std::vector<GameObject*>& siblings = Siblings();
    std::erase(siblings, this);
    siblings.insert(siblings.begin() + std::clamp(index, 0, static_cast<int>(siblings.size())), this);
}

void GameObject::SetAsLastSibling() {
    SetSiblingIndex(static_cast<int>(Siblings().size()));
}

void GameObject::DestroyChildren() {
    for (GameObject* child : children) {
        child->Destroy();
    }
}

bool GameObject::IsInside(const GameObject* ancestor) const {
    return this == ancestor || (parent && parent->IsInside(ancestor));
}

GameObject* GameObject::Find(std::string_view path) const {
    return FindNearest(children, path);
}

std::string GameObject::Path() const {
    return parent ? parent->Path() + "/" + name : name;
}

Vec3 GameObject::WorldPosition() const {
    Vec3 point(Vec2(position) + AnchorPoint(), position.z);
    for (const GameObject* above = parent; above; above = above->parent) {
        point = Vec3(above->LocalToParent().Point(Vec2(point)), point.z + above->position.z);
    }
    return point;
}

void GameObject::SetWorldPosition(Vec3 world) {
    SetWorldPosition(Vec2(world));
    position.z = world.z;
    for (const GameObject* above = parent; above; above = above->parent) {
        position.z -= above->position.z;
    }
}

void GameObject::SetWorldPosition(Vec2 world) {
    SetLocalPosition(parent ? parent->WorldToLocal(world) - AnchorPoint() : world);
}

Vec2 GameObject::WorldScale() const {
    return parent ? parent->WorldScale() * scale : scale;
}

float GameObject::WorldRotation() const {
    return parent ? parent->WorldRotation() + rotation : rotation;
}

Affine GameObject::LocalToParent() const {
    return Affine::From(Vec2(position) + AnchorPoint(), rotation, scale);
}

Affine GameObject::LocalToWorld() const {
    return parent ? parent->LocalToWorld() * LocalToParent() : LocalToParent();
}

Vec2 GameObject::WorldToLocal(Vec2 world) const {
    return LocalToWorld().Inverse().Point(world);
}

Rect GameObject::LocalRect() const {
    const Vec2 extent = RectSize();
    return {-pivot * extent, (1.0f - pivot) * extent};
}

Vec2 GameObject::RectSize() const {
    const bool stretches = parent && anchorMin != anchorMax;
    return stretches ? size + parent->RectSize() * (anchorMax - anchorMin) : size;
}

Rect GameObject::WorldRect() const {
    return LocalToWorld().BoundsOf(LocalRect());
}

LayerId GameObject::Layer() const {
    if (ownLayer != kParentsLayer) {
        return ownLayer;
    }
    return parent ? parent->Layer() : kWorldLayer;
}

void GameObject::Attach(std::unique_ptr<Component> component) {
    World::Current().Refresh(Adopt(std::move(component)));
}

Component* GameObject::Adopt(std::unique_ptr<Component> component) {
    component->owner = this;
    return components.emplace_back(std::move(component)).get();
}

std::vector<GameObject*>& GameObject::Siblings() const {
    return parent ? parent->children : World::Current().Roots();
}

Vec2 GameObject::AnchorPoint() const {
    if (!parent) {
        return Vec2(0);
    }

    const Vec2 fromParentsPivot = anchorMin + (anchorMax - anchorMin) * pivot - parent->pivot;
    return fromParentsPivot == Vec2(0) ? Vec2(0) : fromParentsPivot * parent->RectSize();
}

const std::vector<GameObject*>& RootObjects() {
    return World::Current().Roots();
}

GameObject* FindObject(std::string_view path) {
    return FindNearest(RootObjects(), path);
}

} // namespace plum
