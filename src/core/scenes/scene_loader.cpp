/*
 * Starts scene changes and remembers the scene that was asked for last. LoadScene records the name
 * before it hands the work to the loading screen, so the recorded name runs ahead of the engine's
 * active scene until loading ends.
 */
#include "core/scenes/scene_loader.h"

#include "core/scenes/level_engine.h"
#include "core/scenes/loading_screen.h"
#include "engine/scene/scenes.h"
#include "engine/tween/tween.h"

namespace plum::LoadSceneUtility {

namespace {

struct RecordedScene {
    std::string name;
};

} // namespace

std::string LevelSceneName() {
    const LevelEngine* engine = FindService<LevelEngine>();
    return engine ? engine->SceneName() : Match3SceneName;
}

void LoadScene(std::string name, std::function<void()> preLoad, std::function<void()> postLoad) {
    LogInfo("Loading scene {}", name);
    PauseAllTweens();
    LoadSceneNew(name);
    LoadSceneManager::Instance().LoadingScreen().StartAnimating(std::move(name), std::move(preLoad),
                                                                std::move(postLoad));
}

void LoadSceneNew(std::string name) {
    PerGame<RecordedScene>().name = std::move(name);
}

void ReloadCurrentScene() {
    // Takes the name from the engine, since the recorded one can differ from the active scene.
    LoadScene(GameScenes().ActiveName());
}

const std::string& CurrentSceneName() {
    return PerGame<RecordedScene>().name;
}

bool IsChanging() {
    // Existing never makes the loader, so asking has no side effect; without a loader no change is
    // running.
    const LoadSceneManager* loader = LoadSceneManager::Existing();
    return loader && loader->LoadingScreen().Owner()->IsActive();
}

} // namespace plum::LoadSceneUtility
