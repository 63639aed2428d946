/*
 * Removes a plain chip, with a burst unless it was collected, and lets a chameleon change its
 * colour. `DoDynamic` counts the change and starts a routine that plays the effect and then has
 * the spawner put a chameleon of another colour in the same cell. `OnReturn` clears the chameleon
 * state, since the pool hands the object out again.
 */
#include "map3/board/chips/simple_chip.h"

#include "boards/piece_sprite.h"
#include "core/sound/sound_sfx.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/cells/slot.h"
#include "map3/play/effects/board_effects.h"
#include "map3/play/loop/game_main.h"
#include "map3/play/turn_mechanics/turn_mechanics.h"

namespace plum {

namespace {

constexpr int kMovesOfPlusMoveChip = 5;
/// The effect of a chameleon's change goes on for this long over the new chip.
constexpr float kChameleonAfterglowSeconds = 0.4f;

} // namespace

REGISTER_COMPONENT(SimpleChip);

void SimpleChip::OnLoaded() {
    Chip::OnLoaded();
    // Kept before a chameleon picture can replace it; `OnReturn` puts it back.
    plainSprite = face->sprite;
}

void SimpleChip::OnReturn() {
    subType = SimpleChipSubType::None;
    aniType = IdleAnimationType::None;
    face->sprite = plainSprite;
}

Routine SimpleChip::DestroyChipFunction() {
    canMove = false;
    SetMatching(true);
    if (increaseMoveCount) {
        game->IncreaseMoveCount(kMovesOfPlusMoveChip);
    }

    ShowPictures(false);
    if (!isCollected) {
        ShowEffect(NthOf(SpawnStringEffectType::SimpleChipCrushRed, id), PlaceOfBurst(), 1);
    }

    // The picture is gone already, but the object returns to the pool, and leaves its cell at the
    // latest, only after this wait.
    co_await Seconds(GameMain::BlockDropDelayTime);
    ReturnToPool();
}

void SimpleChip::SetPowerupChameleon() {
    subType = SimpleChipSubType::Chameleon;
    aniType = IdleAnimationType::Chameleon;
    face->sprite = chameleonSprite;
    // It goes back to its pool together with the chip.
    AttachEffect(SpawnStringEffectType::ChameleonChipIdle, Owner());
}

void SimpleChip::PlayIdleAnimation(IdleAnimationType /*type*/, const std::shared_ptr<AnimationProperty>&) {
    if (subType == SimpleChipSubType::Chameleon) {
        face->Squash(0.12f);
    }
}

void SimpleChip::DoDynamic() {
    if (subType == SimpleChipSubType::Chameleon) {
        ++game->Mechanics().chameleonColorChanged;
        StartRoutine(ChangeColor());
    }
}

Routine SimpleChip::ChangeColor() {
    // With the default delay of 1 the chip strains for 0.6 seconds, and the effect lasts 0.4
    // seconds longer, over the new chip. The delay has to be greater than 0.4.
    const float seconds = chameleonChangeDelay - kChameleonAfterglowSeconds;
    ShowEffect(SpawnStringEffectType::ChameleonChipAction, PlaceOf(Owner()), chameleonChangeDelay);
    face->Strain(seconds);
    SoundSFX::PlayCap(SFXIndex::ChameleonChangeColor);
    co_await Seconds(seconds);

    const int color = board->boardData->GetRandomChipExceptOneColor(id);
    // The chip may have been crushed or have left its cell during the wait; then no new one is
    // made.
    if (const Slot* cell = Cell(); cell && !destroying) {
        board->spawner.AddPowerup(cell->x, cell->y, Powerup::Chameleon, color);
    }
}

} // namespace plum
