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

/// `preLoad` runs at once, as the loading screen begins to close. `postLoad` runs when it has opened on the
/// new scene; the caller is destroyed by then, so `postLoad` must own everything it uses.
void LoadScene(std::string name, std::function<void()> preLoad = {}, std::function<void()> postLoad = {});
/// Only sets `CurrentSceneName`; loads nothing.
void LoadSceneNew(std::string name);
void ReloadCurrentScene();

/// The scene that was requested last, even if it is still loading. For a returning player it stays
/// "StartScene" until the first scene change after the home screen.
const std::string& CurrentSceneName();
/// Whether the loading screen is showing.
bool IsChanging();

} // namespace LoadSceneUtility

} // namespace plum
