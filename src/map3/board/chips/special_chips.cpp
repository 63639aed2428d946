/*
 * Defines how bombs, line bombs, rainbows and candies show their making and what a crush sets off.
 * Bombs and line bombs replace the removal routine: they store their origin, leave the cell and
 * play a blast from it. Rainbows and candies replace `TakeCrush` instead: the chip goes, and a mix
 * effect spawned in its cell does the work. In each case the cell or origin has to be taken before
 * the chip leaves.
 */
#include "map3/board/chips/special_chips.h"

#include "boards/piece_sprite.h"
#include "core/events.h"
#include "core/sound/sound_sfx.h"
#include "engine/base/random.h"
#include "engine/effects/particle_system.h"
#include "map3/board/blocks/block_interface.h"
#include "map3/board/cells/slot.h"
#include "map3/board/chips/blast.h"
#include "map3/board/chips/candy_mix_effects.h"
#include "map3/play/effects/board_effects.h"
#include "map3/play/effects/score.h"
#include "map3/play/loop/game_main.h"

namespace plum {

namespace {

// Seconds that the making of each kind is shown.
constexpr float kBombMakeSeconds = 0.5f;
constexpr float kLineBombMakeSeconds = 0.45f;
constexpr float kRainbowMakeSeconds = 0.7f;
constexpr float kCandyMakeSeconds = 0.58f;

constexpr float kBombAftermathSeconds = 0.8f;
constexpr float kLineWindUpSeconds = 0.2f;

/// A candy rolls across the way of the crush that hit it.
Side RollingSideAfter(Side crushDir) {
    static constexpr std::array kSideways{Side::Right, Side::Left};
    static constexpr std::array kUpright{Side::Top, Side::Bottom};

    // A crush that goes up or down sends the candy right or left at random, and one from the side
    // sends it up or down. Without a direction one of the straight sides is picked.
    switch (crushDir) {
    case Side::Top:
    case Side::Bottom: return RulesRandom().Pick(kSideways);
    case Side::Right:
    case Side::Left: return RulesRandom().Pick(kUpright);
    case Side::Null: return RulesRandom().Pick(Utils::straightSides);
    // A side that is not one of the four straight ones is kept as the way to roll.
    default: return crushDir;
    }
}

} // namespace

REGISTER_COMPONENT(SimpleBomb);
REGISTER_COMPONENT(ColorHBomb);
REGISTER_COMPONENT(ColorVBomb);
REGISTER_COMPONENT(RainbowBomb);
REGISTER_COMPONENT(CandyChip);

void SpecialChip::PlayIdleAnimation(IdleAnimationType /*type*/, const std::shared_ptr<AnimationProperty>&) {
    face->Squash(0.12f);
    RestartParticles(Owner());
}

// The bomb

void SimpleBomb::ShowCreateEffect() {
    // A bomb is held still for 0 seconds, while the other kinds here are held for
    // `BlockDropDelayTime`.
    StartRoutine(PlayMakeEffect(NthOf(SpawnStringBlockType::BombMakeRed, id), 0, kBombMakeSeconds));
}

Routine SimpleBomb::DestroyChipFunction() {
    canMove = false;
    SetMatching(true);
    // After `ParentRemove` there is no cell to ask, so position, colour and jelly are copied now.
    const BlastOrigin origin{.cell = Cell()->Position(), .colorId = id, .jelly = Cell()->IsPaintedJelly};
    ParentRemove();
    co_await NextFrame();

    SoundSFX::PlayCap(SFXIndex::SimpleBombRemove);
    if (id >= 0) {
        ShowEffect(NthOf(SpawnStringEffectType::BombCrushRed, id), PlaceOf(Owner()), 1);
    }
    if (id >= 0 && isCandyMix) {
        ShowEffect(NthOf(SpawnStringEffectType::SmallCandyBombMixRemoveRed, id), PlaceOf(Owner()), 1);
    }

    // From here on the object may be another bomb already, so only locals are used.
    ReturnToPool();
    GlobalEventObserver::InvokeTriggerSpecialBombEvent(ChipType::SimpleBomb);
    co_await Blast::Play(origin, Blast::Bomb());
    Blast::CrushFloor(origin.cell, ScoreType::CrushItem5x1);
    co_await Seconds(kBombAftermathSeconds);
}

// Line bombs

void LineBomb::ShowCreateEffect() {
    const SpawnStringBlockType red =
        chipType == ChipType::HBomb ? SpawnStringBlockType::HBombMakeRed : SpawnStringBlockType::VBombMakeRed;
    StartRoutine(PlayMakeEffect(NthOf(red, id), GameMain::BlockDropDelayTime, kLineBombMakeSeconds));
}

Routine LineBomb::DestroyChipFunction() {
    const bool horizontal = chipType == ChipType::HBomb;
    canMove = false;
    SetMatching(true);
    const BlastOrigin origin{.cell = Cell()->Position(), .colorId = id, .jelly = Cell()->IsPaintedJelly};
    // Only the rocket fires one under a block, and the rocket has hit that block already.
    const bool isUnderBlock = Cell()->GetBlock() && !Cell()->GetBlock()->destroying;
    SoundSFX::PlayCap(SFXIndex::HVBombRemoveRand1of2);
    // Unlike the simple bomb, this object stays out of the pool until its blast is over, so it is
    // hidden here and its fields remain valid below.
    ShowPictures(false);

    // A line bomb without a colour shows no effect and fires without the wind-up.
    if (id >= 0) {
        const SpawnStringEffectType red =
            horizontal ? SpawnStringEffectType::HBombCrushRed : SpawnStringEffectType::VBombCrushRed;
        ShowEffect(NthOf(red, id), PlaceOf(Cell()->Owner()), 1.2f);
        co_await Seconds(kLineWindUpSeconds);
    }

    ParentRemove();
    GlobalEventObserver::InvokeTriggerSpecialBombEvent(chipType);
    co_await Blast::Play(origin, Blast::Line(horizontal));
    // `isUnderBlock` was read at the start, because the chip has left its cell by now.
    if (!isUnderBlock) {
        Blast::CrushFloor(origin.cell, ScoreType::CrushItem4x1);
    }
    ReturnToPool();
}

// The rainbow bomb

void RainbowBomb::ShowCreateEffect() {
    StartRoutine(PlayMakeEffect(SpawnStringBlockType::RainbowBombMake, GameMain::BlockDropDelayTime,
                                kRainbowMakeSeconds));
}

void RainbowBomb::TakeCrush(int fromCrushId, Side /*crushDir*/) {
    // Taken before the chip is hidden, since the effect must start in this cell even when the chip
    // is no longer in it.
    Slot& cell = *Cell();
    HideChip(true);

    BombMixEffect* effect = BombMixEffect::SpawnIn(SpawnStringBlockType::RainbowChipMixEffect, cell);
    // Has to be set before the start, which reads it. A crush without a colour passes -1, and the
    // effect then takes the most frequent colour.
    effect->targetId = fromCrushId;
    effect->StartMixEffect();
}

void RainbowBomb::OnReturn() {
    // Sent on the return to the pool and not from `TakeCrush`, so a rainbow that goes without
    // being crushed reports it too.
    GlobalEventObserver::InvokeTriggerSpecialBombEvent(chipType);
}

// The candy

void CandyChip::ShowCreateEffect() {
    StartRoutine(PlayMakeEffect(SpawnStringBlockType::SmallCandyMake, GameMain::BlockDropDelayTime,
                                kCandyMakeSeconds));
}

void CandyChip::CrushCandyChip() {
    ReturnToPool();
}

void CandyChip::Roll(Side side) {
    // The candy is back in the pool after the next call, so from there on only this reference and
    // `side` are used.
    Slot& cell = *Cell();
    CrushCandyChip();

    BombMixEffect* effect = BombMixEffect::SpawnIn(SpawnStringBlockType::SmallCandyMixEffect, cell);
    // The cast is unchecked: the object spawned under this name has to carry a
    // `SmallCandyMixEffect`.
    static_cast<SmallCandyMixEffect*>(effect)->Rolling(side);
}

void CandyChip::TakeCrush(int /*fromCrushId*/, Side crushDir) {
    // This takes the place of the default reaction, so `DestroyChipFunction` is not started; the
    // candy returns to the pool at once and the effect rolls on.
    Roll(RollingSideAfter(crushDir));
}

} // namespace plum
