#pragma once

#include "engine/base/event.h"

#include <optional>
#include <string>

namespace plum {

/// Changes between the scenes in `assets/scenes`.
///
/// A change takes place at the end of a frame, in this order: the old scene's objects are destroyed, except
/// those that are kept; `leaving` is raised; all tweens are dropped; the new scene's objects are created.
/// They are started in the next frame.
class Scenes {
public:
    /// Changes at the end of this frame, or with `holdActivation` once `AllowActivation` has been called.
    void Load(std::string name, bool holdActivation = false);
    void AllowActivation();
    /// Changes inside the call. Only for use between frames: the first scene, and tests.
    void LoadNow(const std::string& name);

    /// A change has been asked for and has not taken place yet.
    bool IsLoading() const { return pending.has_value(); }

    /// 0 when a change is asked for, 0.9 once the scene is read and waits to be activated, 1 afterwards.
    float Progress() const;

    const std::string& ActiveName() const { return activeName; }

    /// The last moment at which the old scene's tweens exist.
    Event<> leaving;
    /// The new scene's creation hooks have run.
    Event<> loaded;

private:
    friend class Game;

    struct Pending {
        std::string name;
        bool held = false;
        bool read = false;
    };

    void FinishFrame();

    std::optional<Pending> pending;
    std::string activeName;
};

/// The running game's scenes.
Scenes& GameScenes();

} // namespace plum
