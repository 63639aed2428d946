// What bombs and line bombs do with each other.

#include "core/sound/sound_sfx.h"
#include "map3/board/cells/slot.h"
#include "map3/board/chips/blast.h"
#include "map3/board/chips/bomb_mix_effect.h"
#include "map3/play/effects/board_effects.h"
#include "map3/play/effects/score.h"

namespace plum {

namespace {

/// Two bombs: a square of five by five cells.
class SimpleSimpleMixEffect : public BombMixEffect {
    static constexpr float kWindUpSeconds = 0.5f;
    static constexpr float kAftermathSeconds = 1;

    void StartMixEffect() override { StartRoutine(Burst()); }

    Routine Burst() {
        // The origin is a copy, so the floor crush at the end still knows the cell whatever has
        // happened to the effect's place in it.
        const BlastOrigin origin = Begin();
        ShowEffect(SpawnStringEffectType::BombBombMixCrush, PlaceOf(Owner()), 2);
        co_await Seconds(kWindUpSeconds);

        SoundSFX::PlayCap(SFXIndex::SimpleSimpleBombMix);
        co_await Blast::Play(origin, Blast::Square());
        // Counted from the end of the blast: with the wind-up, the effect lasts 1.5 seconds plus
        // the blast's own pauses.
        co_await Seconds(kAftermathSeconds);

        Blast::CrushFloor(origin.cell, ScoreType::MixItem3x3to3x3);
        Finish();
    }
};

/// Two line bombs, whichever way they point: a cross.
class HVBombMixEffect : public BombMixEffect {
    static constexpr float kWindUpSeconds = 0.15f;
    static constexpr float kAftermathSeconds = 0.12f;

    void StartMixEffect() override { StartRoutine(Burst()); }

    Routine Burst() {
        const BlastOrigin origin = Begin();
        if (id >= 0) {
            // `BorrowCell` sets `isCandyMix`. A cross that ends a candy's roll therefore gets a
            // picture chosen by colour, and one from a swap gets the common picture.
            ShowEffect(isCandyMix ? NthOf(SpawnStringEffectType::SmallCandyHVMixRemoveRed, id)
                                  : SpawnStringEffectType::HVBombMixCrush,
                       PlaceOf(Owner()), 1.5f);
        }
        SoundSFX::PlayCap(SFXIndex::HVBombMix);

        // Kept because `Cell()` returns null after `ParentRemove`. The emptied cell would refill
        // during the wind-up, so it is paused here too: a cross that ends a roll has had no pause
        // from `Mix`.
        const Ref<Slot> middle = Cell();
        middle->PauseGravity(0);
        ParentRemove();
        co_await Seconds(kWindUpSeconds);

        co_await Blast::Play(origin, Blast::Cross());
        co_await Seconds(kAftermathSeconds);

        Blast::CrushFloor(origin.cell, ScoreType::MixItem4x1to4x1);
        // Stands in for `Finish`, which resumes the cells of the last swap. This effect may stand
        // elsewhere, so it resumes the cell it paused itself. After a swap, the other cell already
        // has its short pause from `AfterSwap`.
        middle->ResumeGravity();
        destroingLock = false;
        ReturnToPool();
    }
};

/// A line bomb and a bomb: a band of three rows or three columns.
class BandMixEffect : public BombMixEffect {
protected:
    explicit BandMixEffect(bool alongRows) : horizontal(alongRows) {}

private:
    static constexpr float kWindUpSeconds = 0.3f;

    void StartMixEffect() override { StartRoutine(Burst()); }

    Routine Burst() {
        const BlastOrigin origin = Begin();
        // Without a colour the picture is left out, but the sound and the blast still follow.
        if (id >= 0) {
            ShowEffect(horizontal ? SpawnStringEffectType::HBombBombMixCrush
                                  : SpawnStringEffectType::VBombBombMixCrush,
                       PlaceOf(Owner()), 1.6f);
        }
        SoundSFX::PlayCap(SFXIndex::HVBombSimpleBombMix);
        co_await Seconds(kWindUpSeconds);

        co_await Blast::Play(origin, Blast::Band(horizontal));
        Blast::CrushFloor(origin.cell, ScoreType::MixItem4x1to3x3);
        Finish();
    }

    // Fixed for the object's whole life, through all its trips to the pool. That is why each
    // direction has its own type below.
    const bool horizontal;
};

struct SimpleHBombMixEffect : BandMixEffect {
    SimpleHBombMixEffect() : BandMixEffect(true) {}
};

struct SimpleVBombMixEffect : BandMixEffect {
    SimpleVBombMixEffect() : BandMixEffect(false) {}
};

} // namespace

// These types are local to this file. `Mix` finds them on the pooled objects as a `BombMixEffect`
// and works through its virtual methods.
REGISTER_COMPONENT(SimpleSimpleMixEffect);
REGISTER_COMPONENT(HVBombMixEffect);
REGISTER_COMPONENT(SimpleHBombMixEffect);
REGISTER_COMPONENT(SimpleVBombMixEffect);

} // namespace plum
