#pragma once

#include "engine/scene/game_object.h"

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

/// Owns the scene's objects and runs their components' hooks. Only the engine talks to it.
///
/// Hooks may do anything to the tree, so no walk here trusts what it saw earlier: the flags are set first,
/// and each component is then brought into line with whatever they say when its turn comes.
class World {
public:
    static World& Current();

    std::vector<GameObject*>& Roots() { return roots; }

    /// A new object under `parent`, not yet active.
    GameObject* NewObject(std::string name, GameObject* parent);
    /// Tells the components of trees that were just built from data, then activates them.
    void Awaken(std::span<GameObject* const> trees);
    /// Works out anew whether the subtree is active, and runs the hooks of whatever changed.
    void RefreshActive(GameObject* object);
    /// Runs the hooks that a component is owed for its object's state and its own.
    void Refresh(Component* component);

    void Doom(GameObject* object) { doomed.emplace_back(object); }

    /// With `only`, just the components of that subtree.
    void RunStarts(const GameObject* only);
    void RunUpdates(const GameObject* only);
    void RunLateUpdates(const GameObject* only);

    void TellPause(bool paused);
    void TellFocus(bool focused);
    void TellQuit();
    void TellResize();

    void DestroyDoomed();
    void DestroyScene();
    /// The scene first, then the kept objects, youngest first.
    void DestroyAll();
    /// Without any hook.
    void FreeAll();

private:
    /// Components in the order they joined. Leaving makes a hole, so that it is safe in the middle of a run.
    struct UpdateList {
        Component::UpdateSlot Component::*slot;
        void (Component::*hook)();
        std::vector<Component*> components;
        bool hasHoles = false;

        void Add(Component* component);
        void Remove(Component* component);
        void Run(const GameObject* only);
    };

    void MarkActive(GameObject* object);
    void RefreshMarked(size_t first);
    void Show(Component* component);
    void Hide(Component* component);
    void List(Component* component);
    void Unlist(Component* component);
    template <class Hook>
    void TellShown(Hook hook);
    /// False when no component of the tree was left to tell.
    bool TellDestroyed(GameObject* tree);
    void Free(GameObject* object);

    std::vector<GameObject*> roots;
    std::vector<Ref<GameObject>> doomed;
    std::vector<Ref<Component>> unstarted;
    /// Components waiting for `Refresh`; nested calls stack theirs on top.
    std::vector<Component*> marked;
    UpdateList updates{&Component::updates, &Component::OnUpdate};
    UpdateList lateUpdates{&Component::lateUpdates, &Component::OnLateUpdate};
};

} // namespace plum
