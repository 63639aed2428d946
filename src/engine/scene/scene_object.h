#pragma once

#include "engine/base/math.h"
#include "engine/base/ref.h"
#include "engine/scene/component.h"

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace plum {

class Json;

/// A drawing layer, known by its name; a camera draws the layers it lists.
using LayerId = int;
LayerId LayerNamed(std::string_view name);

/// A node of the scene tree: a name, a place, children, and the components that give it look and behaviour.
///
/// Every object has a rectangle, empty unless it is a widget. Rectangle and world position are worked out
/// when asked for, so they are always up to date. Objects are owned by their parents; keep a `Ref` to one.
class SceneObject final : public Object {
public:
    /// A new, active object under `parent`, or at the top of the scene.
    static SceneObject* Create(std::string name, SceneObject* parent = nullptr);

    /// Destroys it, with its children, at the end of the frame.
    void Destroy();
    /// Whether `Destroy` has been called on it or on an ancestor.
    bool IsDoomed() const;
    /// Lets this object, moved to the top of the scene if needed, survive scene changes.
    void KeepAcrossScenes();

    bool IsActiveSelf() const { return activeSelf; }

    /// Whether it and all its ancestors are active.
    bool IsActive() const { return active; }

    /// Runs the hooks of the whole subtree inside the call. Deactivating ends its routines.
    void SetActive(bool on);

    // The tree

    /// Null at the top of the scene.
    SceneObject* Parent() const { return parent; }

    /// Changes with the tree: copy it before a loop that adds, moves or reorders children.
    const std::vector<SceneObject*>& Children() const { return children; }

    /// Throws when there is no such child.
    SceneObject* Child(int index) const { return children.at(index); }

    int ChildCount() const { return static_cast<int>(children.size()); }

    /// Becomes the last child of `newParent`. By default it keeps its place in the world.
    void SetParent(SceneObject* newParent, bool keepWorldPlace = true);
    int SiblingIndex() const;
    void SetSiblingIndex(int index);
    void SetAsLastSibling();
    void DestroyChildren();
    /// True for the object itself too.
    bool IsInside(const SceneObject* ancestor) const;
    /// A descendant, active or not: "Icon" is the nearest of that name, "Row/Icon" the nearest "Icon" in it.
    SceneObject* Find(std::string_view path) const;
    /// The names from the top of the scene down, for messages.
    std::string Path() const;

    // Components

    /// If the object is active, the component's `OnCreate` and `OnShow` run inside this call.
    template <class T, class... Args>
    T* AddComponent(Args&&... args) {
        auto component = std::make_unique<T>(std::forward<Args>(args)...);
        T* added = component.get();
        Attach(std::move(component));
        return added;
    }

    template <class T>
    T* GetComponent() const {
        for (const auto& component : components) {
            if (T* match = dynamic_cast<T*>(component.get())) {
                return match;
            }
        }
        return nullptr;
    }

    /// On this object or the nearest ancestor.
    template <class T>
    T* GetComponentInParent() const {
        T* match = GetComponent<T>();
        return match || !parent ? match : parent->GetComponentInParent<T>();
    }

    /// On this object or the first descendant, active or not.
    template <class T>
    T* GetComponentInChildren() const {
        T* match = GetComponent<T>();
        for (size_t index = 0; !match && index < children.size(); ++index) {
            match = children[index]->GetComponentInChildren<T>();
        }
        return match;
    }

    /// On this object and all descendants, active or not, in tree order.
    template <class T>
    std::vector<T*> GetComponentsInChildren() const {
        std::vector<T*> matches;
        CollectComponents(matches);
        return matches;
    }

    const std::vector<std::unique_ptr<Component>>& Components() const { return components; }

    // Place

    Vec3 WorldPosition() const;
    void SetWorldPosition(Vec3 world);
    /// Keeps the depth.
    void SetWorldPosition(Vec2 world);

    /// Keeps the depth.
    void SetLocalPosition(Vec2 local) { position = Vec3(local, position.z); }

    void SetScale(float uniform) { scale = Vec2(uniform); }

    Vec2 WorldScale() const;
    float WorldRotation() const;
    /// From this object's own space, whose origin is its pivot, into its parent's.
    Affine LocalToParent() const;
    Affine LocalToWorld() const;
    Vec2 WorldToLocal(Vec2 world) const;

    /// The rectangle in the object's own space.
    Rect LocalRect() const;
    /// `size`, plus the share of the parent's rectangle that lies between the anchors.
    Vec2 RectSize() const;
    Rect WorldRect() const;

    /// Its own layer, else its nearest ancestor's, else "world".
    LayerId Layer() const;

    std::string name;
    /// The pivot's offset from the anchor: a point of the parent's rectangle, by default its middle.
    Vec3 position{0};
    Vec2 scale{1};
    /// Degrees, counter-clockwise.
    float rotation = 0;

    /// If the anchors are apart, this is added to the stretched size.
    Vec2 size{0};
    /// Points of the parent's rectangle, from (0, 0) at its lower left to (1, 1) at its upper right.
    Vec2 anchorMin{0.5f};
    Vec2 anchorMax{0.5f};
    Vec2 pivot{0.5f};

    static constexpr LayerId kParentsLayer = -1;
    LayerId ownLayer = kParentsLayer;

private:
    friend class PrefabBuilder;
    friend class World;

    SceneObject() = default;
    ~SceneObject() override;

    void Attach(std::unique_ptr<Component> component);
    /// Adds the component without calling any hook.
    Component* Adopt(std::unique_ptr<Component> component);
    std::vector<SceneObject*>& Siblings() const;
    Vec2 AnchorPoint() const;

    template <class T>
    void CollectComponents(std::vector<T*>& matches) const {
        for (const auto& component : components) {
            if (T* match = dynamic_cast<T*>(component.get())) {
                matches.push_back(match);
            }
        }
        for (const SceneObject* child : children) {
            child->CollectComponents(matches);
        }
    }

    SceneObject* parent = nullptr;
    std::vector<SceneObject*> children;
    std::vector<std::unique_ptr<Component>> components;
    /// The node it was built from, for `Clone`.
    std::shared_ptr<const Json> source;
    bool activeSelf = true;
    bool active = false;
    bool doomed = false;
    bool kept = false;
};

/// The objects at the top of the scene, those kept from earlier scenes first.
const std::vector<SceneObject*>& RootObjects();
/// The first object of that name or path, active or not.
SceneObject* FindObject(std::string_view path);

/// The first component of that type in the scene, active or not. It walks the whole tree: keep the answer.
template <class T>
T* FindComponent() {
    for (const SceneObject* root : RootObjects()) {
        if (T* match = root->GetComponentInChildren<T>()) {
            return match;
        }
    }
    return nullptr;
}

} // namespace plum
