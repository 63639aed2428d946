#pragma once

#include "engine/scene/scene_object.h"

#include <exception>
#include <vector>

namespace plum {

/// Logs an error that came out of a component's hook or routine, with its type and place in the tree.
void LogFailure(const Component& component, const std::exception& error);

template <class Call>
void GuardedCall(const Component& component, Call&& call) {
    try {
        call();
    } catch (const std::exception& error) {
        LogFailure(component, error);
    }
}

/// Owns the scene's objects and runs their components' hooks. Only the engine uses it.
///
/// A hook may change the tree in any way. So all flags are set first, and each component's hooks are then
/// chosen from the flags as they are at that moment.
class World {
public:
    static World& Current();

    std::vector<SceneObject*>& Roots() { return roots; }

    /// A new object under `parent`, not yet active.
    SceneObject* NewObject(std::string name, SceneObject* parent);
    /// Calls `OnLoaded` on trees that were just built from data, then activates them.
    void Awaken(std::span<SceneObject* const> trees);
    /// Works out again whether the subtree is active, and runs the hooks of whatever changed.
    void RefreshActive(SceneObject* object);
    /// Runs the hooks that bring a component in line with its own and its object's flags.
    void Refresh(Component* component);

    void Doom(SceneObject* object) { doomed.emplace_back(object); }

    /// With `only`, just the components of that subtree.
    void RunStarts(const SceneObject* only);
    void RunUpdates(const SceneObject* only);
    void RunLateUpdates(const SceneObject* only);

    void TellPause(bool paused);
    void TellFocus(bool focused);
    void TellQuit();
    void TellResize();

    void DestroyDoomed();
    void DestroyScene();
    /// The scene first, then the kept objects, youngest first.
    void DestroyAll();
    /// Frees everything without calling any hook.
    void FreeAll();

private:
    /// Components in the order they were added. Removing one leaves a null entry, so it is safe during `Run`.
    struct UpdateList {
        Component::UpdateSlot Component::* slot;
        void (Component::*hook)();
        std::vector<Component*> components;
        bool hasHoles = false;

        void Add(Component* component);
        void Remove(Component* component);
        void Run(const SceneObject* only);
    };

    void MarkActive(SceneObject* object);
    void RefreshMarked(size_t first);
    void Show(Component* component);
    void Hide(Component* component);
    void List(Component* component);
    void Unlist(Component* component);
    template <class Hook>
    void TellShown(Hook hook);
    /// Returns false if every component of the tree had been notified already.
    bool TellDestroyed(SceneObject* tree);
    void Free(SceneObject* object);

    std::vector<SceneObject*> roots;
    std::vector<Ref<SceneObject>> doomed;
    std::vector<Ref<Component>> unstarted;
    /// Components waiting for `Refresh`; nested calls stack theirs on top.
    std::vector<Component*> marked;
    UpdateList updates{&Component::updates, &Component::OnUpdate};
    UpdateList lateUpdates{&Component::lateUpdates, &Component::OnLateUpdate};
};

} // namespace plum
