#pragma once

#include "engine/base/ref.h"
#include "engine/time/routine.h"

#include <functional>

namespace plum {

class SceneObject;

/// A behaviour on a `SceneObject`, which owns it.
///
/// A subclass overrides the hooks it needs. One that a scene or prefab names lists its data with `FIELDS`,
/// the methods its buttons call with `HANDLERS`, and says `REGISTER_COMPONENT(Name);` in its source file.
class Component : public Object {
public:
    /// The object this is on.
    SceneObject* Owner() const { return owner; }

    bool IsEnabled() const { return enabled; }

    /// Enabled, on an object that is active with all its ancestors.
    bool IsActiveAndEnabled() const { return shown; }

    /// A disabled component is hidden and gets no updates; its routines continue.
    void SetEnabled(bool on);

    /// Runs the routine at once, up to its first wait. It is stopped, and never resumed, when the object is
    /// deactivated or destroyed; on an inactive object it does not start.
    RoutineHandle StartRoutine(Routine routine);
    void StopAllRoutines();
    /// Calls `action` after scaled seconds, as a routine of this component.
    RoutineHandle After(float seconds, std::function<void()> action);

protected:
    /// Its tree has been built from data. Runs on inactive objects too, and before any `OnCreate` of the
    /// tree.
    virtual void OnLoaded() {}

    /// Once, as soon as its object is active for the first time.
    virtual void OnCreate() {}

    /// At every activation, the first included.
    virtual void OnShow() {}

    /// Once, before its first update; all of a new tree has been created by then.
    virtual void OnStart() {}

    /// At every deactivation, and before it is destroyed.
    virtual void OnHide() {}

    /// Called only if `OnCreate` was. The rest of its tree still exists.
    virtual void OnDestroy() {}

    // The following are called only on components that are active and enabled.

    virtual void OnPause(bool /*paused*/) {}

    virtual void OnFocus(bool /*focused*/) {}

    virtual void OnQuit() {}

    /// The screen size has changed.
    virtual void OnResize() {}

private:
    friend class SceneObject;
    friend class RoutineScheduler;
    friend class World;

    // The default versions unsubscribe the component, so they cost nothing per frame.

    virtual void OnUpdate() { updates.wanted = false; }

    virtual void OnLateUpdate() { lateUpdates.wanted = false; }

    struct UpdateSlot {
        bool wanted = true;
        /// The place in the world's list, or -1.
        int index = -1;
    };

    SceneObject* owner = nullptr;
    UpdateSlot updates;
    UpdateSlot lateUpdates;
    int routineCount = 0;
    bool enabled = true;
    bool created = false;
    bool shown = false;
    bool started = false;
    bool destroyed = false;
};

} // namespace plum
