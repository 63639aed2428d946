/*
 * Runs a shuffle straight from the button press, without a target. UseBooster starts the routine
 * from stock or for gems, and Shuffle waits for the board to rest, rearranges it and books the
 * use.
 */
#include "map3/play/boosters/shuffle_booster.h"

#include "core/ledger.h"
#include "core/sound/sound_sfx.h"
#include "engine/graphics/label.h"
#include "map3/board/input/control_assistant.h"
#include "map3/play/hud/booster_guide_view.h"
#include "map3/play/loop/game_main.h"
#include "map3/play/matching/shuffler.h"
#include "ui/popup/popup_system.h"

namespace plum {

void BoosterShuffle::UseBooster(bool isTutorial) {
    // A running shuffle blocks a second press. A lesson passes over all of these conditions.
    const bool isReady = IsLevelReady() && game->CanINextTurn() && !shuffling.IsRunning();
    if (!isTutorial && !isReady) {
        return;
    }

    if (Stock() > 0) {
        shuffling = StartRoutine(Shuffle());
        Booster::UseBooster(isTutorial);
    } else if (Trade({.price = Gems(kGemPrice)})) {
        SoundSFX::Play(SFXIndex::BuyBooster);
        shuffling = StartRoutine(Shuffle());
    } else {
        PopupSystem::Instance().ShowPopup(PopupType::PopupGetMoreGems, CurrentPopupBehaviour::Close, true);
    }
}

void BoosterShuffle::UpdateTextBoosterCount() {
    Booster::UpdateTextBoosterCount();
    cost->SetActive(Stock() == 0);
    // Has to follow the base call, which shows the buy button at a stock of 0. Here the price
    // takes its place.
    buttonBuy->SetActive(false);
}

Routine BoosterShuffle::Shuffle() {
    UpdateTextBoosterCount();
    ShowSelected(true);
    guideView->textGuide->SetText("");
    guideView->SetVisualize(false);
    co_await game->WaitForRest();

    game->isPlaying = true;
    SoundSFX::Play(SFXIndex::Shuffle);
    co_await game->Shuffles().ShuffleBooster();

    CompleteUseBooster();
    ShowSelected(false);
    guideView->SetVisualize(true);
    ControlAssistant::Main()->ReleasePressedChip();
}

} // namespace plum
