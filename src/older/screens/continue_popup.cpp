#include "older/screens/continue_popup.h"

#include "engine/effects/animator.h"
#include "engine/graphics/label.h"
#include "match3/engine/level_view.h"
#include "match3/engine/match_manager.h"
#include "match3/engine/mission_manager.h"
#include "older/screens/gold.h"
#include "older/shell/wiring.h"
#include "ui/popup/popup_system.h"

namespace plum {

REGISTER_COMPONENT(GameContinuePop);

void GameContinuePop::nowGoldSetting() {
    nowgold->SetNumber(OlderGold());
}

void GameContinuePop::Click_Continue() {
    if (!std::exchange(onclick, false)) {
        return;
    }
    PlayLevelSound(LevelClip::Buy);

    if (MatchManager::Instance()->m_StageIndex > kLastFreeStage) {
        if (OlderGold() < continuePrice) {
            onclick = true;
            OpenPopup(PopupType::PopupCoinStore);
            return;
        }
        AddOlderGold(-continuePrice);
    }

    SetSlidingDown(true);
    MissionManager::Instance()->ContinueBonus(continueType);
}

void GameContinuePop::Click_EndGame() {
    PlayLevelSound(LevelClip::Buy);
    SetSlidingDown(false);
    EndGameClick();
}

void GameContinuePop::EndGameClick() {
    OpenPopup(PopupType::PopupGameFail);
}

void GameContinuePop::BackButtonClick() {
    LogError("check lose");
    EndGameClick();
}

void GameContinuePop::SetSlidingDown(bool on) {
    SetFlag(Owner()->GetComponent<Animator>(), "TO_BOTTOM", on);
}

} // namespace plum
