#pragma once

#include "core/events.h"
#include "core/singleton.h"

#include <functional>
#include <string>

namespace plum {

class Animator;

/// The loading screen: it closes over the old scene and opens on the new one. It blocks all touches
/// meanwhile, so the player cannot start a second scene change.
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

/// Keeps the loading screen alive across scenes. Use it through `LoadSceneUtility`.
class LoadSceneManager : public ComponentSingleton<LoadSceneManager> {
public:
    static constexpr auto kPrefab = "core/scene_loader";

    LoadingScreenController& LoadingScreen() const { return *loadingScreenController; }

private:
    Ref<LoadingScreenController> loadingScreenController;

    FIELDS(LoadSceneManager, loadingScreenController);
};

} // namespace plum
