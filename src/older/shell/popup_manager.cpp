/*
 * Turns the back key into the step that suits the current game state, and takes care of ad timing
 * when the game resumes. With an empty stack the key acts on the screen itself; otherwise it goes
 * to the entry on top of the stack, and then only in the car port. The state lives in
 * `GameManager`, so without one neither the key nor a resume does anything.
 */
#include "older/shell/popup_manager.h"

#include "engine/base/lists.h"
#include "engine/input/input.h"
#include "match3/engine/match_manager.h"
#include "match3/engine/root/game_manager.h"
#include "older/screens/car_port.h"
#include "ui/popup/popup_system.h"

namespace plum {

REGISTER_COMPONENT(Popup_Manager);

namespace {

/// On top of the stack, this index stands for the car port itself.
constexpr int kCarPortPopupIndex = 18;

void LeaveCarPort() {
    if (UI_CarPort* carPort = UI_CarPort::Instance()) {
        carPort->MoveToWorldMap();
    }
}

} // namespace

void Popup_Manager::OnStart() {
    Init();
    LogError("Popup_Manager has started");
}

void Popup_Manager::Init() {
    for (SceneObject* popup : popup_list) {
        if (popup) {
            popup->SetActive(false);
        }
    }
    // -1 fits no popup, whereas the field's initial 0 would be a valid index.
    beforeindex = -1;
    popup_stack.clear();
}

void Popup_Manager::OnPause(bool paused) {
    // Only the change from paused to running counts. A second call with `false` in a row does
    // nothing.
    const bool wasPaused = std::exchange(isPause, paused);
    if (wasPaused && !paused) {
        OnResumePauseChk();
    }
}

void Popup_Manager::OnResumePauseChk() {
    GameManager* root = GameManager::Instance();
    if (!root) {
        return;
    }

    // One resume uses up one reason, and a free move goes first. If both flags are set, the first
    // resume clears `freemovechk` and the next one clears `m_ratechk`. If neither is set, the
    // reference names a flag that is already false, and nothing happens.
    bool& reason = root->freemovechk ? root->freemovechk : root->m_ratechk;
    if (reason) {
        root->ResumeAdsTimechk();
        reason = false;
    }
}

void Popup_Manager::OnUpdate() {
    const GameManager* root = GameManager::Instance();
    // The back key obeys the same lock as touches: while `m_isTouch` is off, a press is ignored.
    if (!GameInput().WasKeyPressed(Key::Back) || !root || !root->m_isTouch) {
        return;
    }

    if (popup_stack.empty()) {
        BackOutOfScreen(*root);
    } else {
        BackOutOfPopup(*root);
    }
}

void Popup_Manager::BackOutOfScreen(const GameManager& root) {
    const MatchManager* match = MatchManager::Instance();

    switch (root.GetGameState()) {
    case GAMESTATE::Main:
    case GAMESTATE::WorldMap: OpenPopup(PopupType::PopupQuitGame); break;
    case GAMESTATE::CarPort: LeaveCarPort(); break;
    case GAMESTATE::ThreeMatch:
        if (match->m_StepType != StepType::Wait && match->m_MatchState == MatchState::GameClear) {
            OpenPopup(PopupType::PopupPause);
        }
        break;
    }
}

void Popup_Manager::BackOutOfPopup(const GameManager& root) {
    if (root.GetGameState() != GAMESTATE::CarPort || !(root.playstatechk || root.gameresultchk)) {
        return;
    }

    const int top = popup_stack.back();
    // The marker is tested before the list is indexed, so a popup at position 18 of `popup_list`
    // could not be reached through the stack.
    if (top == kCarPortPopupIndex) {
        LeaveCarPort();
    } else if (HasIndex(popup_list, top) && popup_list[top]) {
        if (auto* popup = popup_list[top]->GetComponent<BackClickPop>()) {
            popup->BackButtonClick();
        }
    }
}

} // namespace plum
