#include "map3/play/boosters/aimed_booster.h"

#include "core/sound/sound_sfx.h"
#include "engine/input/input.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/cells/slot.h"
#include "map3/board/chips/chip.h"
#include "map3/board/input/control_assistant.h"
#include "map3/play/hud/booster_guide_view.h"
#include "map3/play/loop/game_main.h"
#include "map3/play/loop/map_turns.h"
#include "services/device.h"
#include "ui/popup/popup_system.h"

namespace plum {

SFXIndex AimedBooster::PressSound() const {
    return SFXIndex::GameItemButtonClickCandyBomb;
}

void AimedBooster::UseBooster(bool isTutorial) {
    if (isStriking || !CheckEnableBooster(isTutorial)) {
        return;
    }
    if (onSelect && !isTutorial) {
        CancelBooster();
        return;
    }

    Booster::UseBooster(isTutorial);
    ShowSelected(true);
    guideView->SetIconImage(boosterType);
    SoundSFX::Play(PressSound());

    // The routine of an earlier arming may not have noticed yet that it was disarmed.
    aiming.Stop();
    aiming = StartRoutine(Aim());
}

void AimedBooster::CancelBooster() {
    Booster::CancelBooster();
    ControlAssistant::Main()->ReleasePressedChip();
    onSelect = false;
    tutorialForceTarget = nullptr;
    ShowSelected(false);
}

void AimedBooster::SetForceTarget(int x, int y) {
    tutorialForceTarget = board->GetSlot(x, y);
}

Routine AimedBooster::Aim() {
    ControlAssistant& control = *ControlAssistant::Main();
    onSelect = true;
    co_await game->WaitForRest();

    while (onSelect) {
        if (!game->CanIWait() || game->currentTurn == VSTurn::CPU) {
            CancelBooster();
            break;
        }

        // The board also rests between the steps of a turn. Using the booster then would start a second turn
        // during the first.
        Slot* target = game->isTurnResultEnd && game->isPlaying ? ReadTarget() : nullptr;
        if (target && Accepts(*target)) {
            isStriking = true;
            game->isPlaying = false;
            // A slime that ends its breeding meanwhile switches play on again. This still refuses swaps.
            game->isTurnResultEnd = false;
            co_await Strike(target);

            isStriking = false;
            CompleteUseBooster();
            // The pieces of the last move can land, and win the level, while the booster works.
            game->isPlaying = !game->isGameResult;
            game->Turns().TurnEndAfterUsingBooster();
            break;
        }

        if (target) {
            control.ReleasePressedChip();
        }
        co_await NextFrame();
    }

    control.ReleasePressedChip();
    onSelect = false;
}

Slot* AimedBooster::ReadTarget() {
    if (tutorialForceTarget) {
        return std::exchange(tutorialForceTarget, nullptr);
    }
    if (game->isTutorial || PopupSystem::Instance().IsShowingPopup()) {
        return nullptr;
    }

    // A finger chooses when it lifts, a mouse when its button goes down.
    const bool isFinger = Service<DeviceService>().IsMobilePlatform();
    const bool hasChosen = isFinger ? GameInput().WasPointerReleased() : GameInput().WasPointerPressed();
    return hasChosen ? ControlAssistant::Main()->GetSlotFromTouch() : nullptr;
}

Chip* AimedBooster::MakeRoomIn(Slot& cell) {
    if (cell.GetBlock()) {
        board->BlockCrush(cell.x, cell.y, false, -1, -1);
        return cell.GetChip();
    }

    Chip* chip = cell.GetChip();
    if (chip && chip->destroyable) {
        chip->DestroyChip();
        return nullptr;
    }
    return chip;
}

} // namespace plum
