/*
 * Takes components through their life. Flags on objects and components change first; `Refresh`
 * then compares them with what a component has already been told and calls the hooks that are due.
 * A newly shown component waits in `unstarted` until `RunStarts` puts it on the two update lists
 * and calls its start hook; hiding takes it off them. Doomed objects go in batches: deactivate,
 * notify, then unlink and free. Hooks run through `GuardedCall`, so a `std::exception` from one is
 * logged and the others still get their turn.
 */
#include "engine/scene/world.h"

#include "engine/base/type_name.h"
#include "engine/game.h"

#include <algorithm>

namespace plum {
namespace {

/// Destruction hooks may create objects, whose hooks may create more. This limit prevents an endless loop.
constexpr int kMaxDestructionRounds = 8;

} // namespace

void LogFailure(const Component& component, const std::exception& error) {
    LogError("{} on {}: {}", TypeName(typeid(component)), component.Owner()->Path(), error.what());
}

// An index of -1 means "not listed", so adding a component twice leaves one entry.
void World::UpdateList::Add(Component* component) {
    Component::UpdateSlot& place = component->*slot;
    if (place.wanted && place.index < 0) {
        place.index = static_cast<int>(components.size());
        components.push_back(component);
    }
}

void World::UpdateList::Remove(Component* component) {
    if (const int index = std::exchange((component->*slot).index, -1); index >= 0) {
        components[index] = nullptr;
        hasHoles = true;
    }
}

void World::UpdateList::Run(const SceneObject* only) {
    // `count` is fixed before the loop: a component that a hook adds goes to the end and is first
    // called in the next run. Indexing, unlike an iterator, survives the vector growing.
    for (size_t index = 0, count = components.size(); index < count; ++index) {
        Component* component = components[index];
        if (!component || (only && !component->owner->IsInside(only))) {
            continue;
        }

        GuardedCall(*component, [&] { (component->*hook)(); });
        // Read after the call, because `wanted` may have been cleared during it. `Add` tests it
        // too, so the component does not come back when it is shown again.
        if (!(component->*slot).wanted) {
            Remove(component);
        }
    }

    if (std::exchange(hasHoles, false)) {
        // Closing the gaps moves entries, so their stored indexes must follow: [A, null, C]
        // becomes [A, C], and C's index goes from 2 to 1. Otherwise `Remove` would clear the wrong
        // entry.
        std::erase(components, nullptr);
        for (size_t index = 0; index < components.size(); ++index) {
            (components[index]->*slot).index = static_cast<int>(index);
        }
    }
}

World& World::Current() {
    return *Game::Current().world;
}

SceneObject* World::NewObject(std::string name, SceneObject* parent) {
    auto* object = new SceneObject;
    object->name = std::move(name);
    object->parent = parent;
    object->Siblings().push_back(object);
    return object;
}

// Each step covers all trees before the next begins. `OnCreate` in one tree can therefore count on
// `OnLoaded` having been called in the others, and on their active flags being set.
void World::Awaken(std::span<SceneObject* const> trees) {
    for (const SceneObject* tree : trees) {
        for (Component* component : tree->GetComponentsInChildren<Component>()) {
            GuardedCall(*component, [&] { component->OnLoaded(); });
        }
    }

    const size_t first = marked.size();
    for (SceneObject* tree : trees) {
        MarkActive(tree);
    }
    RefreshMarked(first);
}

void World::RefreshActive(SceneObject* object) {
    const size_t first = marked.size();
    MarkActive(object);
    RefreshMarked(first);
}

// Parents are marked before children, since a child reads its parent's new flag. Where the flag
// does not change, the walk stops: the descendants depend on nothing else that changed.
// Deactivating a parent thus skips a child that was already inactive.
void World::MarkActive(SceneObject* object) {
    const bool active = object->activeSelf && (!object->parent || object->parent->active);
    if (object->active == active) {
        return;
    }

    object->active = active;
    for (const auto& component : object->components) {
        marked.push_back(component.get());
    }
    for (SceneObject* child : object->children) {
        MarkActive(child);
    }
}

void World::RefreshMarked(size_t first) {
    // `end` is fixed because hooks may call this again. With five entries waiting, a nested call
    // starts at 5, adds its own, and cuts the vector back to 5, leaving the outer entries in
    // place.
    for (size_t index = first, end = marked.size(); index < end; ++index) {
        Refresh(marked[index]);
    }
    marked.resize(first);
}

void World::Refresh(Component* component) {
    if (!component->owner->active) {
        component->StopAllRoutines();
    } else if (!component->created && !component->destroyed) {
        // Set before the hook, so that a nested `Refresh` from inside `OnCreate` does not create
        // the component again.
        component->created = true;
        GuardedCall(*component, [&] { component->OnCreate(); });
    }

    // Worked out only now, because `OnCreate` may have disabled the component or deactivated its
    // object. It then gets no `OnShow`.
    const bool shows = component->owner->active && component->enabled && !component->destroyed;
    if (shows && !component->shown) {
        Show(component);
    } else if (!shows && component->shown) {
        Hide(component);
    }
}

// A component hidden and shown again before its start is queued twice; `RunStarts` skips the
// second entry because `started` is set by then.
void World::Show(Component* component) {
    component->shown = true;
    if (component->started) {
        List(component);
    } else {
        unstarted.emplace_back(component);
    }
    GuardedCall(*component, [&] { component->OnShow(); });
}

void World::Hide(Component* component) {
    component->shown = false;
    Unlist(component);
    GuardedCall(*component, [&] { component->OnHide(); });
}

void World::List(Component* component) {
    updates.Add(component);
    lateUpdates.Add(component);
}

void World::Unlist(Component* component) {
    updates.Remove(component);
    lateUpdates.Remove(component);
}

void World::RunStarts(const SceneObject* only) {
    // Components that a start hook activates are started in the same phase.
    for (size_t index = 0; index < unstarted.size(); ++index) {
        Component* component = unstarted[index];
        if (!component || !component->shown || component->started) {
            continue;
        }
        // Components outside `only` stay queued for a later call, as the clean-up below removes
        // just those that are gone, hidden or started.
        if (only && !component->owner->IsInside(only)) {
            continue;
        }

        // Flag and listing come before the hook: if `OnStart` throws, the component still gets its
        // updates, and if it hides the component, `Hide` finds it listed and can remove it.
        component->started = true;
        List(component);
        GuardedCall(*component, [&] { component->OnStart(); });
    }
    std::erase_if(unstarted,
                  [](Component* component) { return !component || !component->shown || component->started; });
}

void World::RunUpdates(const SceneObject* only) {
    updates.Run(only);
}

void World::RunLateUpdates(const SceneObject* only) {
    lateUpdates.Run(only);
}

template <class Hook>
void World::TellShown(Hook hook) {
    // Collected before any hook runs, since hooks may change the tree. `shown` is tested right
    // before each call, so a component hidden by an earlier hook is left out.
    std::vector<Component*> components;
    for (const SceneObject* root : roots) {
        root->CollectComponents(components);
    }

    for (Component* component : components) {
        if (component->shown) {
            GuardedCall(*component, [&] { hook(*component); });
        }
    }
}

void World::TellPause(bool paused) {
    TellShown([paused](Component& component) { component.OnPause(paused); });
}

void World::TellFocus(bool focused) {
    TellShown([focused](Component& component) { component.OnFocus(focused); });
}

void World::TellQuit() {
    TellShown([](Component& component) { component.OnQuit(); });
}

void World::TellResize() {
    TellShown([](Component& component) { component.OnResize(); });
}

void World::DestroyDoomed() {
    // Hooks may doom further objects; these form the next batch.
    while (!doomed.empty()) {
        // All hooks of a batch run before any object is freed, so the hooks may still use the other objects.
        const std::vector<Ref<SceneObject>> batch = std::exchange(doomed, {});
        for (SceneObject* object : batch) {
            if (object) {
                // Comes before the destruction hooks, so a shown component gets `OnHide` before
                // `OnDestroy`.
                object->SetActive(false);
            }
        }
        for (SceneObject* object : batch) {
            // Repeats until a pass finds nobody new to tell. If a hook adds one child, the first
            // round tells the tree, the second the child's components, and the third ends the
            // loop.
            for (int round = 0; object && round < kMaxDestructionRounds && TellDestroyed(object); ++round) {
            }
        }
        for (const Ref<SceneObject>& object : batch) {
            // Tested again because an object inside another one of the batch has been freed along
            // with it.
            if (object) {
                std::erase(object->Siblings(), object.Get());
                Free(object);
            }
        }
    }
}

bool World::TellDestroyed(SceneObject* tree) {
    bool toldAny = false;
    for (Component* component : tree->GetComponentsInChildren<Component>()) {
        // An earlier hook may have moved this object out of the tree.
        if (component->destroyed || !component->owner->IsInside(tree)) {
            continue;
        }

        toldAny = true;
        // Set even if the component was never created and so gets no `OnDestroy`; otherwise each
        // round would count it as new.
        component->destroyed = true;
        if (component->created) {
            GuardedCall(*component, [&] { component->OnDestroy(); });
        }
    }
    return toldAny;
}

void World::DestroyScene() {
    // Destruction hooks may put new objects at the top of the scene, which the next round picks
    // up.
    for (int round = 0; round < kMaxDestructionRounds; ++round) {
        for (SceneObject* root : roots) {
            if (!root->kept) {
                root->Destroy();
            }
        }
        DestroyDoomed();
    }
}

void World::DestroyAll() {
    DestroyScene();
    for (int round = 0; round < kMaxDestructionRounds; ++round) {
        std::for_each(roots.rbegin(), roots.rend(), [](SceneObject* root) { root->Destroy(); });
        DestroyDoomed();
    }
}

void World::FreeAll() {
    while (!roots.empty()) {
        SceneObject* root = roots.back();
        roots.pop_back();
        Free(root);
    }
}

// The caller must already have taken the object out of its sibling list. Flags are cleared
// directly rather than through `Hide`, so no hook runs. Children go first, and `EndLife` has been
// called on the object and its components before anything of theirs is deleted.
void World::Free(SceneObject* object) {
    object->active = false;
    for (const auto& component : object->components) {
        component->StopAllRoutines();
        component->shown = false;
        Unlist(component.get());
    }

    while (!object->children.empty()) {
        SceneObject* child = object->children.back();
        object->children.pop_back();
        Free(child);
    }

    object->EndLife();
    for (const auto& component : object->components) {
        component->EndLife();
    }
    delete object;
}

} // namespace plum
