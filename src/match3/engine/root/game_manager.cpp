#include "match3/engine/root/game_manager.h"

#include "core/hooks.h"
#include "core/records/player_data.h"
#include "engine/graphics/camera.h"
#include "match3/engine/match_manager.h"
#include "match3/pieces/object_pool.h"

namespace plum {

REGISTER_COMPONENT(GameManager);

namespace {

void SetActive(SceneObject* object, bool active) {
    if (object) {
        object->SetActive(active);
    }
}

void SetActive(const std::vector<Ref<SceneObject>>& objects, bool active) {
    for (SceneObject* object : objects) {
        SetActive(object, active);
    }
}

} // namespace

void GameManager::OnLoaded() {
    OptionalSingleton::OnLoaded();
    startTime = DateTimeUtility::GetUtcNow();
}

void GameManager::OnStart() {
    SetGameState(GAMESTATE::Main);
    StartRoutine(Process());
}

/// Spread over frames, so that the loading screen keeps moving.
Routine GameManager::Process() {
    CurrentView<OlderShell>().LoadWorldTables();
    co_await NextFrame();

    CurrentView<OlderShell>().LoadRewardTables();
    co_await NextFrame();

    m_WorldData = DataManager::LoadWorld().value_or(WorldData());
    GameDataLoad();
    GameSetting();
    co_await NextFrame();

    CurrentView<OlderShell>().LoadLocalizingTable(m_GameData.GamePlayFirst);
    co_await NextFrame();

    GetCurrentTime();
    co_await NextFrame();

    PlayerData& player = PlayerData::Current();
    SetGameState(GAMESTATE::ThreeMatch);
    GameStart(player.match3Data.level);
    Hooks().levelSceneStarted.Raise();
}

void GameManager::SetGameState(GAMESTATE state) {
    if (m_CrruntUI) {
        if (m_CrruntUI->m_GameState == state) {
            return;
        }
        m_CrruntUI->EndUI();
    }

    for (UI_Base* screen : m_UIRootInfo) {
        if (!screen) {
            continue;
        }
        screen->Owner()->SetActive(screen->m_GameState == state);
        if (screen->m_GameState == state) {
            m_CrruntUI = screen;
        }
    }

    if (m_CrruntUI) {
        m_CrruntUI->StartUI();
    }
    TheHud().Init();
}

GAMESTATE GameManager::GetGameState() const {
    return m_CrruntUI ? m_CrruntUI->m_GameState : GAMESTATE::Main;
}

void GameManager::GameStart(int stage) {
    StartRoutine(Co_GameStart(stage));
}

Routine GameManager::Co_GameStart(int stage) {
    ObjectPool::Instance()->Restore_All();
    co_await NextFrame();
    MatchManager::Instance()->StartGame(stage);
    SetActive(visibleObjects, true);
}

void GameManager::PlayLevel() {
    if (CurrentView<OlderStageList>().IsLastStageReached()) {
        newstageclear = false;
    }
    if (!newstageclear) {
        m_specialmissionchk = false;
        SetGameState(GAMESTATE::ThreeMatch);
        GameStart(PlayerData::Current().match3Data.level);
    }
}

void GameManager::SetBlockAll(bool active) {
    SetActive(uiBlockMatch, active);
}

void GameManager::HideMainUI() {
    SetActive(visibleObjects, false);
}

void GameManager::GameDataLoad() {
    m_GameData.LoadData_PlayerPrefs();
}

} // namespace plum
