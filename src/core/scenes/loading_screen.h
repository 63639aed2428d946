#pragma once

#include "core/events.h"
#include "core/singleton.h"

#include <functional>
#include <string>

namespace plum {

class Animator;

/// The cover that closes over the old scene and opens over the new one. It takes every touch meanwhile,
/// which is what keeps a player from asking for a second change.
class LoadingScreenController : public Component {
public:
    void StartAnimating(std::string sceneName, std::function<void()> preLoad, std::function<void()> postLoad);
    /// Shows the "loading an ad" overlay until an ad shows, or for four seconds.
    void LoadAds();

private:
    Routine Change(std::string sceneName, std::function<void()> preLoad, std::function<void()> postLoad);
    Routine WaitForAd();
    void HideLoadingAds(const EventArg& ignored);
    void Show();

    /// With the clips "in" and "out".
    Ref<Animator> loadingAnimation;
    Ref<SceneObject> LoadingAds;
    bool triggerGarbageCollector = true;

    int changesBegun = 0;

    FIELDS(LoadingScreenController, loadingAnimation, LoadingAds, triggerGarbageCollector);
};

/// Carries the loading screen from scene to scene. The game reaches it through `LoadSceneUtility`.
class LoadSceneManager : public ComponentSingleton<LoadSceneManager> {
public:
    static constexpr auto kPrefab = "core/scene_loader";

    LoadingScreenController& LoadingScreen() const { return *loadingScreenController; }

private:
    Ref<LoadingScreenController> loadingScreenController;

    FIELDS(LoadSceneManager, loadingScreenController);
};

} // namespace plum
