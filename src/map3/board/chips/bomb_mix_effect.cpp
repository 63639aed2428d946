/*
 * Looks up what two swapped chips do together and puts the matching pooled effect into the target
 * cell. `Mix` shares the jelly of the two cells, records both in a per-game `MixedCells`, pauses
 * their gravity, then spawns the effect, gives it its colours and starts it. `Finish` later reads
 * the same record to let both cells fill again, so an effect that ends in another way has to
 * resume gravity itself.
 */
#include "map3/board/chips/bomb_mix_effect.h"

#include "core/sound/sound_sfx.h"
#include "engine/base/lists.h"
#include "engine/base/per_game.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/cells/slot.h"
#include "map3/board/chips/blast.h"
#include "map3/play/effects/spawn_tables.h"
#include "map3/play/loop/game_main.h"

namespace plum {

namespace {

struct MixRow {
    BombPair pair;
    SpawnStringBlockType effect;
};

constexpr auto kMixTable = [] {
    using enum ChipType;
    using Effect = SpawnStringBlockType;
    // `BombPair` compares in either order, so one row serves both: a swap of VBomb with HBomb
    // finds the {HBomb, VBomb} row.
    return std::to_array<MixRow>({
        {{SimpleBomb, SimpleBomb}, Effect::SimpleSimpleMixEffect},
        {{VBomb, VBomb}, Effect::HVBombMixEffect},
        {{HBomb, HBomb}, Effect::HVBombMixEffect},
        {{HBomb, VBomb}, Effect::HVBombMixEffect},
        {{VBomb, SimpleBomb}, Effect::SimpleVBombMixEffect},
        {{HBomb, SimpleBomb}, Effect::SimpleHBombMixEffect},
        {{RainbowBomb, SimpleChip}, Effect::RainbowChipMixEffect},
        {{RainbowBomb, RainbowBomb}, Effect::RainbowRainbowMixEffect},
        {{RainbowBomb, SimpleBomb}, Effect::RainbowSimpleMixEffect},
        {{RainbowBomb, HBomb}, Effect::RainbowHBombMixEffect},
        {{RainbowBomb, VBomb}, Effect::RainbowVBombMixEffect},
        {{CandyChip, CandyChip}, Effect::LargeCandyMixEffect},
        {{CandyChip, HBomb}, Effect::SmallCandyHVBombMixEffect},
        {{CandyChip, VBomb}, Effect::SmallCandyHVBombMixEffect},
        {{CandyChip, SimpleBomb}, Effect::SmallCandySimpleBombMixEffect},
        {{CandyChip, RainbowBomb}, Effect::SmallCandyRainbowBombMixEffect},
    });
}();

/// The cell that a chip was swapped out of stays empty for this long.
constexpr float kVacatedCellSeconds = 0.24f;
constexpr float kCandyBombFusionDelay = 0.2f;

/// The two cells of the last swap that combined. No second swap can come while a combination runs.
struct MixedCells {
    Ref<Slot> lockGravitySlot;
    Ref<Slot> lockGravitySlotFrom;
};

} // namespace

bool BombMixEffect::ContainsPair(ChipType a, ChipType b) {
    return Contains(kMixTable, BombPair{a, b}, &MixRow::pair);
}

void BombMixEffect::Mix(ChipType a, ChipType b, SlotForChip* slot, SlotForChip* slotFrom, int targetId,
                        int subId, Side swapDirection) {
    // For example, SimpleBomb with HBomb finds the row {HBomb, SimpleBomb} and spawns
    // SimpleHBombMixEffect.
    const MixRow* row = FindBy(kMixTable, BombPair{a, b}, &MixRow::pair);
    if (!row) {
        return;
    }

    Slot& cell = *slot->slot;
    Slot& from = *slotFrom->slot;
    // Jelly in either cell spreads to both. This comes before the effect starts, because `Begin`
    // reads the jelly of the effect's cell.
    if (cell.IsPaintedJelly || from.IsPaintedJelly) {
        cell.PaintJelly(true);
        from.PaintJelly(true);
    }

    PerGame<MixedCells>() = {&cell, &from};
    cell.PauseGravity(0);
    from.PauseGravity(0);

    BombMixEffect* effect = SpawnIn(row->effect, cell);
    // `OnShow` resets these to -1, so they are set on the spawned effect, and before
    // `StartMixEffect`, where `Begin` copies `id` and `subId` into the blast's origin.
    effect->id = targetId;
    effect->targetId = targetId;
    effect->subId = subId;
    effect->StartMixEffect();

    if (row->effect == SpawnStringBlockType::SmallCandySimpleBombMixEffect) {
        SoundSFX::PlayCapDelay(effect, kCandyBombFusionDelay, SFXIndex::Fusion);
    } else {
        SoundSFX::PlayCap(SFXIndex::Fusion);
    }
    effect->AfterSwap(cell, from, swapDirection);
}

BombMixEffect* BombMixEffect::SpawnIn(SpawnStringBlockType type, Slot& cell) {
    SceneObject* object = SpawnStringBlock::GetSpawnBlockObject(type);
    BombMixEffect* effect = object->GetComponent<BombMixEffect>();
    cell.SetChip(effect);
    object->position = Vec3(0);
    return effect;
}

void BombMixEffect::OnShow() {
    Chip::OnShow();
    // Keeps `Chip::Fall` and `IsMatchable` from treating the effect as an ordinary chip.
    canMove = false;
    destroingLock = true;
    id = -1;
    targetId = -1;
    subId = -1;
}

void BombMixEffect::AfterSwap(Slot& /*cell*/, Slot& from, Side /*swapDirection*/) {
    // Gives the vacated cell a time limit in place of the open pause from `Mix`, so it can refill
    // while the effect still works in the other cell.
    from.PauseGravity(kVacatedCellSeconds);
}

BlastOrigin BombMixEffect::Begin() {
    // `Chip::OnHide` releases this hold. The effect must still have its cell here, so `Begin`
    // comes before any `ParentRemove`.
    SetMatching(true);
    game->EventCounter();
    return {Cell()->Position(), id, subId, Cell()->IsPaintedJelly};
}

void BombMixEffect::Finish() {
    const MixedCells& mixed = PerGame<MixedCells>();
    for (Slot* cell : {mixed.lockGravitySlot.Get(), mixed.lockGravitySlotFrom.Get()}) {
        if (cell) {
            cell->ResumeGravity();
        }
    }
    // Cleared before the effect goes back to the pool, for those who wait on it, as the small
    // candy does with its rainbow.
    destroingLock = false;
    ReturnToPool();
}

} // namespace plum
