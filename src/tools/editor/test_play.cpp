#include "tools/editor/test_play.h"

#include "ads/ad_remote_config.h"
#include "core/hooks.h"
#include "core/records/player_data.h"
#include "core/scenes/scene_loader.h"
#include "engine/scene/binding.h"
#include "engine/scene/prefab.h"
#include "match3/engine/match_manager.h"
#include "match3/stage/stage_data.h"
#include "match3/stage/stage_saves.h"
#include "ui/popup/popup_system.h"

namespace plum {

namespace {

constexpr auto kTestPlayPrefab = "editor/test_play";

/// The way back to the editor. It outlasts the scenes, since a won level leads on to others.
class TestPlay : public Component {
public:
    int stage = 0;

private:
    void OnCreate() override { Owner()->KeepAcrossScenes(); }

    void BackToEditor() {
        Hooks().levelLeft.Raise();
        PopupSystem::Instance().CloseAllPopupsImmediately();
        if (LoadSceneUtility::IsChanging()) {
            // The card that starts a level leads home when it closes. The latest change of scene wins.
            LoadSceneUtility::LoadScene("EditorMode");
        } else {
            MatchManager::GoToEditor();
        }
    }

    HANDLERS(BackToEditor);
};

/// The level scene plays the player's level, and a win raises it.
void PutPlayerAtStage(int stage) {
    PlayerData& player = PlayerData::Current();
    player.match3Data.level = stage;
    player.giam_limitmove = MoveReductionOf(stage);
}

/// A stage that has ended a few times because no shuffle found a move gets more moves and fewer colours. A
/// designer must see it as it is written.
void ForgetFailures(int stage) {
    SSD statistics = GameData::SSD_GetData(stage);
    statistics.FailCount = 0;
    GameData::SSD_Save(stage, statistics);
}

} // namespace

REGISTER_COMPONENT(TestPlay);

void BeginTestPlay(int stage) {
    // Nobody wants to watch an ad between two tries. This lasts until the program ends, and is not saved.
    AdSettings().appShowAds = false;

    PutPlayerAtStage(stage);
    ForgetFailures(stage);
    LoadSceneUtility::LoadScene(LoadSceneUtility::Match3SceneName, {}, [stage] {
        TestPlay* testPlay = Instantiate<TestPlay>(kTestPlayPrefab);
        testPlay->stage = stage;
        PerGame<Ref<TestPlay>>() = testPlay;
    });
}

std::optional<int> EndTestPlay() {
    const TestPlay* testPlay = std::exchange(PerGame<Ref<TestPlay>>(), nullptr);
    if (!testPlay) {
        return std::nullopt;
    }

    PutPlayerAtStage(testPlay->stage);
    testPlay->Owner()->Destroy();
    return testPlay->stage;
}

} // namespace plum
