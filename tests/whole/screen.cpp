/*
 * Tells what the player is looking at and what he can touch. The questions about home, level and
 * board all rest on IsOpenToView, so a popup, an ad or a scene change makes each of them false.
 * Controls walks the active objects from the roots, and DescribeScreen puts all of this into text.
 */
#include "whole/screen.h"

#include "core/records/player_data.h"
#include "core/scenes/scene_loader.h"
#include "engine/game.h"
#include "engine/graphics/camera.h"
#include "engine/input/pointer_router.h"
#include "match3/engine/match_manager.h"
#include "match3/pieces/items/item.h"
#include "tools/bots/level_watch.h"
#include "tools/driver/driver.h"
#include "ui/popup/popup_system.h"

namespace plum {

namespace {

void CollectControls(const std::vector<SceneObject*>& objects, std::vector<SceneObject*>& controls) {
    for (SceneObject* object : objects) {
        // Skipping an object skips everything below it too, so nothing inside a board piece is
        // listed.
        if (!object->IsActive() || object->GetComponent<Item>()) {
            continue;
        }

        const auto* area = object->GetComponent<TouchArea>();
        // The hit test must return this very area. A button whose middle is covered by something
        // else is left out, though its children are still searched.
        if (area && Camera::For(object) && HandlerObjectOf(object) &&
            HitTest(Driver().MiddleOf(object)).area == area) {
            controls.push_back(object);
        }
        CollectControls(object->Children(), controls);
    }
}

} // namespace

bool IsOpenToView(const std::string& sceneName) {
    return GameScenes().ActiveName() == sceneName && !LoadSceneUtility::IsChanging() &&
           TopPopupType() == PopupType::None && !Game::Current().IsHeld();
}

bool IsAtHome() {
    return IsOpenToView(LoadSceneUtility::HomeDesignSceneName);
}

bool IsInLevel() {
    return IsOpenToView(LoadSceneUtility::Match3SceneName);
}

bool DoesBoardWait() {
    return IsInLevel() && CurrentOutcome() == LevelOutcome::Waiting;
}

std::vector<SceneObject*> Controls() {
    std::vector<SceneObject*> controls;
    CollectControls(RootObjects(), controls);
    return controls;
}

std::string DescribeScreen() {
    std::string text =
        fmt::format("level {}, scene {}{}{}, popup {}", PlayerData::Current().match3Data.level,
                    GameScenes().ActiveName(), LoadSceneUtility::IsChanging() ? " (changing)" : "",
                    Game::Current().IsHeld() ? " (under an ad)" : "", EnumName(TopPopupType()));

    // Outside a level there may be no match manager, so both pointers are checked before the board
    // is described.
    if (MatchManager::Instance() && MatchManager::Instance()->m_CSD) {
        text += "\nthe board: " + DescribeMachine();
    }
    for (const SceneObject* control : Controls()) {
        text += "\ntakes a touch: " + control->Path();
    }
    return text;
}

} // namespace plum
