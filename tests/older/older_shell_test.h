#pragma once

#include "harness/level_scene_test.h"
#include "match3/engine/root/game_manager.h"

namespace plum {

/// A test of the scene OlderShell, on the board of `LevelSceneTest`.
class OlderShellTest : public LevelSceneTest {
protected:
    void StartShell(int level = 30) {
        ExpectError("Popup_Manager has started");
        Start({.level = level, .scene = "OlderShell"});
    }

    /// Presses a button of the developer's strip.
    void UseTool(std::string_view name) {
        driver.Press("ToggleTools");
        driver.Press(name);
    }

    static GameManager& Root() { return *GameManager::Instance(); }

    static int& Gold() { return Root().m_GameData.MyGold; }
};

} // namespace plum
