#pragma once

#include "core/singleton.h"
#include "core/text/date_time.h"
#include "engine/scene/binding.h"
#include "match3/engine/root/older_scene_root.h"
#include "match3/stage/stage_saves.h"

#include <vector>

namespace plum {

class Camera;

/// The screens of the older shell. The game only ever shows `ThreeMatch`.
NAMED_ENUM(GAMESTATE, Main = 0, WorldMap = 1, ThreeMatch = 2, CarPort = 3);

/// The root of one screen of the level scene.
class UI_Base : public Component {
public:
    virtual void StartUI() = 0;
    virtual void EndUI() = 0;

    GAMESTATE m_GameState = GAMESTATE::Main;

    FIELDS(UI_Base, m_GameState);

protected:
    void OnDestroy() override { EndUI(); }
};

/// The root of the level scene. Over its first frames it loads tables and saved values, then it switches to
/// the level screen and starts the player's level on the match manager.
///
/// All that it holds for the screens of the older shell is in its base class, which a reader can skip.
class GameManager : public OptionalSingleton<GameManager, OlderSceneRoot> {
public:
    GameManager() : OptionalSingleton(m_GameData) {}

    /// Ends the screen that is up, shows the one of that state and starts it.
    void SetGameState(GAMESTATE state);
    GAMESTATE GetGameState() const;

    /// Starts a stage in the next frame.
    void GameStart(int stage);
    /// From the older world map.
    void PlayLevel();

    void SetBlockAll(bool active);
    void HideMainUI();

    void GameDataLoad();

    /// Stops all touches on the field.
    Ref<SceneObject> uiBlockMatch;
    bool isCheatModeOn = false;
    Ref<Camera> WorldCamera;
    Ref<Camera> UICamera;
    Ref<Camera> MatchCamera;
    std::vector<Ref<UI_Base>> m_UIRootInfo;
    /// Shown once a level is set up, and hidden at its result.
    std::vector<Ref<SceneObject>> visibleObjects;

    Ref<UI_Base> m_CrruntUI;
    GameData m_GameData;

    /// The in-level booster used last, or -1.
    int useItem = -1;
    /// Of the running level, in universal time.
    DateTime startTime;

private:
    void OnLoaded() override;
    void OnStart() override;

    Routine Process();
    Routine Co_GameStart(int stage);

    FIELDS_EXTENDING(GameManager, OlderSceneRoot, uiBlockMatch, isCheatModeOn, WorldCamera, UICamera,
                     MatchCamera, m_UIRootInfo, visibleObjects);
    HANDLERS(PlayLevel, SetBlockAll);
};

} // namespace plum
