#include "app/compose.h"

#include "app/areas.h"
#include "app/startup.h"
#include "core/hooks.h"
#include "core/records/player_data.h"
#include "core/scenes/scene_loader.h"
#include "engine/game.h"
#include "engine/scene/binding.h"
#include "engine/scene/prefab.h"

namespace plum {

namespace {

constexpr auto kServicesPrefab = "core/services";

/// Time for the stand-in services to answer. In a normal start this passes behind the loading bar.
constexpr int kSettlingFrames = 40;

/// Keeps all service objects across scene changes, including one that was used before its own `OnCreate`.
class LastingServices : public Component {
    void OnCreate() override { Owner()->KeepAcrossScenes(); }
};

} // namespace

REGISTER_COMPONENT(LastingServices);

void ComposeAreas() {
    ComposeServices();
    ComposeCore();
    ComposeAds();
    ComposeEvents();
    ComposeShop();
    ComposeLevelScene();
    ComposeMap();
}

void ComposeGame(Game&) {
    ComposeAreas();
    GameScenes().LoadNow(LoadSceneUtility::StartSceneName);
}

void ComposeGameInScene(Game& game, const std::string& sceneName,
                        const std::function<void(PlayerData&)>& prepare) {
    ComposeAreas();
    Instantiate(kServicesPrefab);
    LoadGameData();
    Invoke(prepare, PlayerData::Current());
    Hooks().levelRecordWanted.Raise(PlayerData::Current().match3Data.level);
    MarkAsReturningPlayer();
    BeginSession();
    for (int frame = 0; frame < kSettlingFrames; ++frame) {
        game.Tick();
    }

    if (!sceneName.empty()) {
        LoadSceneUtility::LoadSceneNew(sceneName);
        GameScenes().LoadNow(sceneName);
        Hooks().loadingScreenHidden.Raise(sceneName);
    }
}

} // namespace plum
