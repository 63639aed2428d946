/*
 * Decides which cells the hammer may hit and carries out the hit after its swing. ForceStart also
 * records the hammer for the current game, so that the static IsMagicHammerUsing can answer
 * without a reference to the button.
 */
#include "map3/play/boosters/magic_hammer.h"

#include "core/sound/sound_sfx.h"
#include "engine/base/per_game.h"
#include "map3/board/blocks/block_interface.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/cells/slot.h"
#include "map3/board/chips/chip.h"
#include "map3/play/effects/board_effects.h"
#include "map3/play/effects/score.h"

namespace plum {

namespace {

/// From the tap to the hit, and from the hit until the hammer's picture is gone.
constexpr float kHammerSwingSeconds = 0.5f;
constexpr float kHammerLeaveSeconds = 0.8f;

struct CurrentMagicHammer {
    Ref<BoosterMagicHammer> hammer;
};

} // namespace

bool BoosterMagicHammer::IsMagicHammerUsing() {
    // Without a recorded hammer the answer is false.
    const BoosterMagicHammer* hammer = PerGame<CurrentMagicHammer>().hammer;
    return hammer && hammer->IsInUse();
}

void BoosterMagicHammer::ForceStart() {
    PerGame<CurrentMagicHammer>().hammer = this;
    Booster::ForceStart();
}

SFXIndex BoosterMagicHammer::PressSound() const {
    return SFXIndex::GameItemButtonClickHammer;
}

// A block decides for its cell, and the chip under it is not looked at. So a CandyChip is refused
// in an open cell, but accepted under a block that allows the hammer.
bool BoosterMagicHammer::Accepts(const Slot& target) const {
    if (!target.canBeCrush) {
        return false;
    }
    if (const BlockInterface* block = target.GetBlock()) {
        return block->EnableBoosterHammer();
    }

    const Chip* chip = target.GetChip();
    return chip && chip->chipType != ChipType::BringDown && chip->chipType != ChipType::CandyChip;
}

Routine BoosterMagicHammer::Strike(Ref<Slot> target) {
    ShowEffect("Eff_item_hammer", PlaceOf(target->Owner()), kHammerSwingSeconds + kHammerLeaveSeconds);
    co_await Seconds(kHammerSwingSeconds);

    // The cell may have gone during the 0.5 s swing, so it is checked again. The picture lasts 1.3
    // s in all and outlives this routine.
    if (target) {
        board->SlotCrush(target->x, target->y, {.scoreType = ScoreType::ChipCrushByItemBlock});
        SoundSFX::Play(SFXIndex::GameItemUseHammer);
        // Looked up after the crush, so just a block that is still in the cell gets this call.
        if (BlockInterface* block = target->GetBlock()) {
            block->CrushByBooster(boosterType);
        }
    }
    ShowSelected(false);
}

} // namespace plum
