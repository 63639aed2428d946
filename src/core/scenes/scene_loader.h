#pragma once

#include <functional>
#include <string>

namespace plum {

/// Changes scenes behind the loading screen.
namespace LoadSceneUtility {

inline constexpr auto HomeDesignSceneName = "HomeDesignScene";
inline constexpr auto Match3SceneName = "Threematch";
inline constexpr auto StartSceneName = "StartScene";

/// The scene in which levels are played: that of the `LevelEngine`.
std::string LevelSceneName();

/// `preLoad` runs at once, as the cover begins to close. `postLoad` runs when the cover has opened over the
/// new scene: whoever asked is gone by then, so it must own all it uses.
void LoadScene(std::string name, std::function<void()> preLoad = {}, std::function<void()> postLoad = {});
/// Only records the name.
void LoadSceneNew(std::string name);
void ReloadCurrentScene();

/// The scene last asked for, from the moment of asking. After a returning player's start it stays
/// "StartScene" until the first change.
const std::string& CurrentSceneName();
/// The loading screen is up.
bool IsChanging();

} // namespace LoadSceneUtility

} // namespace plum
