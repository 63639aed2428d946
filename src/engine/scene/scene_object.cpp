/*
 * Implements the object tree: lifetime, parenting, search by path, layers and 2D geometry. Each
 * object is listed either with its parent's children or with the world's roots, and Siblings hides
 * the difference. World place, size and inherited layer are not cached but worked out by climbing
 * the parents at each call, so a change to a parent shows at once. Changes of activity and
 * destruction are passed on to the world.
 */
#include "engine/scene/scene_object.h"

#include "engine/base/log.h"
#include "engine/scene/world.h"

#include <algorithm>

namespace plum {
namespace {

constexpr LayerId kWorldLayer = 0;

/// Breadth first, so that of two objects with one name the nearer is found.
SceneObject* FindNearest(std::vector<SceneObject*> queue, std::string_view path) {
    const size_t slash = path.find('/');
    const std::string_view name = path.substr(0, slash);

    for (size_t index = 0; index < queue.size(); ++index) {
        SceneObject* object = queue[index];
        if (object->name == name) {
            // The rest of the path may match at any depth below this object. If it does not, the
            // search moves on to the next object of that name.
            SceneObject* match =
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
    // "world" has to stay first, so that its number equals kWorldLayer. An unknown name is no
    // error but gets the next number, 1 for the first; names are not removed, so a number keeps
    // its meaning.
    static std::vector<std::string> names{"world"};
    const auto known = std::ranges::find(names, name);
    if (known != names.end()) {
        return static_cast<LayerId>(known - names.begin());
    }

    names.emplace_back(name);
    return static_cast<LayerId>(names.size() - 1);
}

SceneObject::~SceneObject() {
    // One by one, so that a destructor that looks at other components finds only living ones.
    while (!components.empty()) {
        // Leaves the list before it is destroyed at the end of the turn, so its own destructor no
        // longer finds it there.
        const std::unique_ptr<Component> last = std::move(components.back());
        components.pop_back();
    }
}

SceneObject* SceneObject::Create(std::string name, SceneObject* parent) {
    SceneObject* object = World::Current().NewObject(std::move(name), parent);
    World::Current().RefreshActive(object);
    return object;
}

void SceneObject::Destroy() {
    if (!std::exchange(doomed, true)) {
        World::Current().Doom(this);
    }
}

bool SceneObject::IsDoomed() const {
    // Destroy flags only the object it is called on; descendants learn of it by asking upwards.
    return doomed || (parent && parent->IsDoomed());
}

void SceneObject::KeepAcrossScenes() {
    if (parent) {
        // Fixed while the parent is still there: a root without a layer of its own would fall back
        // to the world layer.
        ownLayer = Layer();
        SetParent(nullptr);
    }
    kept = true;
}

void SceneObject::SetActive(bool on) {
    if (std::exchange(activeSelf, on) != on) {
        World::Current().RefreshActive(this);
    }
}

void SceneObject::SetParent(SceneObject* newParent, bool keepWorldPlace) {
    if (newParent == parent) {
        return;
    }
    // IsInside also holds for the object itself, so this rejects an object as its own parent too.
    if (newParent && newParent->IsInside(this)) {
        LogError("{} cannot become a child of its own descendant", Path());
        return;
    }

    // Read before the parent changes, as all three depend on it.
    const Vec3 worldPosition = WorldPosition();
    const Vec2 worldScale = WorldScale();
    const float worldRotation = WorldRotation();

    // Siblings follows the parent pointer, so the removal has to come before the assignment and
    // the insertion after it.
    std::erase(Siblings(), this);
    parent = newParent;
    Siblings().push_back(this);

    if (keepWorldPlace) {
        const Vec2 parentScale = parent ? parent->WorldScale() : Vec2(1);
        // A parent scale of zero cannot be divided out, so the local scale then stays as it was.
        // Otherwise a world scale of 4 under a parent scale of 2 becomes 2.
        if (parentScale.x != 0 && parentScale.y != 0) {
            scale = worldScale / parentScale;
        }
        rotation = worldRotation - (parent ? parent->WorldRotation() : 0);
        SetWorldPosition(worldPosition);
    }
    World::Current().RefreshActive(this);
}

int SceneObject::SiblingIndex() const {
    return static_cast<int>(std::ranges::find(Siblings(), this) - Siblings().begin());
}

void SceneObject::SetSiblingIndex(int index) {
    std::vector<SceneObject*>& siblings = Siblings();
    std::erase(siblings, this);
    // The index counts without the object itself: in [a, b, c], moving a to 1 gives [b, a, c].
    // Values out of range go to the nearest end.
    siblings.insert(siblings.begin() + std::clamp(index, 0, static_cast<int>(siblings.size())), this);
}

void SceneObject::SetAsLastSibling() {
    SetSiblingIndex(static_cast<int>(Siblings().size()));
}

void SceneObject::DestroyChildren() {
    for (SceneObject* child : children) {
        child->Destroy();
    }
}

bool SceneObject::IsInside(const SceneObject* ancestor) const {
    return this == ancestor || (parent && parent->IsInside(ancestor));
}

SceneObject* SceneObject::Find(std::string_view path) const {
    return FindNearest(children, path);
}

std::string SceneObject::Path() const {
    return parent ? parent->Path() + "/" + name : name;
}

Vec3 SceneObject::WorldPosition() const {
    Vec3 point(Vec2(position) + AnchorPoint(), position.z);
    for (const SceneObject* above = parent; above; above = above->parent) {
        // Each step maps the point from one parent's space to the next. Depth is not transformed
        // but summed: z = 1 under z = 2 gives 3.
        point = Vec3(above->LocalToParent().Point(Vec2(point)), point.z + above->position.z);
    }
    return point;
}

void SceneObject::SetWorldPosition(Vec3 world) {
    SetWorldPosition(Vec2(world));
    position.z = world.z;
    for (const SceneObject* above = parent; above; above = above->parent) {
        position.z -= above->position.z;
    }
}

void SceneObject::SetWorldPosition(Vec2 world) {
    // Takes off the anchor offset that WorldPosition adds; a root has none.
    SetLocalPosition(parent ? parent->WorldToLocal(world) - AnchorPoint() : world);
}

Vec2 SceneObject::WorldScale() const {
    // Multiplies axis by axis and ignores rotation, so under a rotated, unevenly scaled parent it
    // differs from what LocalToWorld does.
    return parent ? parent->WorldScale() * scale : scale;
}

float SceneObject::WorldRotation() const {
    return parent ? parent->WorldRotation() + rotation : rotation;
}

Affine SceneObject::LocalToParent() const {
    return Affine::From(Vec2(position) + AnchorPoint(), rotation, scale);
}

Affine SceneObject::LocalToWorld() const {
    return parent ? parent->LocalToWorld() * LocalToParent() : LocalToParent();
}

Vec2 SceneObject::WorldToLocal(Vec2 world) const {
    return LocalToWorld().Inverse().Point(world);
}

Rect SceneObject::LocalRect() const {
    const Vec2 extent = RectSize();
    // The pivot is the origin: size (10, 4) with pivot (0.5, 0) spans (-5, 0) to (5, 4).
    return {-pivot * extent, (1.0f - pivot) * extent};
}

Vec2 SceneObject::RectSize() const {
    const bool stretches = parent && anchorMin != anchorMax;
    // On a stretched axis the size is added to the parent's share: a parent 100 wide, anchors 0 to
    // 1 and a size of -20 give 80. Where the anchors agree, the size counts alone.
    return stretches ? size + parent->RectSize() * (anchorMax - anchorMin) : size;
}

Rect SceneObject::WorldRect() const {
    return LocalToWorld().BoundsOf(LocalRect());
}

LayerId SceneObject::Layer() const {
    if (ownLayer != kParentsLayer) {
        return ownLayer;
    }
    return parent ? parent->Layer() : kWorldLayer;
}

void SceneObject::Attach(std::unique_ptr<Component> component) {
    // Adopt only stores the component; the refresh is what tells the world about it.
    World::Current().Refresh(Adopt(std::move(component)));
}

Component* SceneObject::Adopt(std::unique_ptr<Component> component) {
    component->owner = this;
    return components.emplace_back(std::move(component)).get();
}

std::vector<SceneObject*>& SceneObject::Siblings() const {
    return parent ? parent->children : World::Current().Roots();
}

Vec2 SceneObject::AnchorPoint() const {
    if (!parent) {
        return Vec2(0);
    }

    // Measured from the parent's pivot, the origin of its space; between stretched anchors the own
    // pivot picks the spot. With a parent 200 wide, its pivot at 0.5 and both anchors at 1, the
    // offset is 0.5 * 200 = 100, the right edge.
    const Vec2 fromParentsPivot = anchorMin + (anchorMax - anchorMin) * pivot - parent->pivot;
    // A zero offset needs no size, which saves the climb through the parents.
    return fromParentsPivot == Vec2(0) ? Vec2(0) : fromParentsPivot * parent->RectSize();
}

const std::vector<SceneObject*>& RootObjects() {
    return World::Current().Roots();
}

SceneObject* FindObject(std::string_view path) {
    return FindNearest(RootObjects(), path);
}

} // namespace plum
