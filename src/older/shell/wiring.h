#pragma once

// The older screens leave it to their scene data which event calls which handler. These components let the
// data say so.

#include "engine/scene/binding.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace plum {

class Animator;

/// The older screens switch animators by flags. A flag plays the clip of its name, and is set while that
/// plays; clearing it plays the clip "REST", if there is one. A null animator is left alone.
void SetFlag(Animator* animator, std::string_view flag, bool on);
bool IsFlagSet(const Animator* animator, std::string_view flag);

/// Calls handlers when a clip of the animator beside it ends. For an event inside an animation, split it into
/// clips that follow each other.
class ClipEvents : public Component {
    void OnLoaded() override;

    std::map<std::string, std::vector<Action>> atEnd;

    FIELDS(ClipEvents, atEnd);
};

/// Lets one button call several handlers, in their order: bind it to `RunActions`.
class ActionList : public Component {
public:
    void RunActions();

private:
    void OnShow() override;

    std::vector<Action> actions;
    /// Also runs them whenever it is shown.
    bool onShow = false;

    FIELDS(ActionList, actions, onShow);
    HANDLERS(RunActions);
};

/// `WatchVideo` shows a rewarded ad, and then runs the actions.
class RewardedVideo : public Component {
    void WatchVideo();

    std::string placement;
    std::vector<Action> rewarded;

    FIELDS(RewardedVideo, placement, rewarded);
    HANDLERS(WatchVideo);
};

/// Handlers that act on a descendant, named by its path: `"Button": "Hide(Options)"`.
class ObjectSwitches : public Component {
    void Show(std::string path);
    void Hide(std::string path);
    void Toggle(std::string path);
    /// Plays the tweeners on it and below it from their beginning.
    void PlayTweeners(std::string path);

    Ref<SceneObject> Descendant(const std::string& path) const;

    HANDLERS(Show, Hide, Toggle, PlayTweeners);
};

} // namespace plum
