/*
 * Runs what a rainbow bomb sets off: clearing one colour, turning one colour into special chips
 * and firing them, or sending rings over the board. The routines take their origin first, hold the
 * game's drop lock in a local across their waits, and end with `Finish`. Targets are picked once,
 * as shuffled cells, and worked through one beat at a time, so what a cell holds is checked again
 * before it is hit. `targetId` and `targetBomb` have to be set before `StartMixEffect`, as the
 * routines read them from the effect.
 */
#include "map3/board/chips/rainbow_mix_effects.h"

#include "core/util/utils.h"
#include "map3/board/blocks/breakable_blocks.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/cells/slot.h"
#include "map3/board/chips/blast.h"
#include "map3/board/chips/scoped_switches.h"
#include "map3/play/effects/board_effects.h"
#include "map3/play/effects/score.h"

namespace plum {

namespace {

/// Seconds from one target of a rainbow to the next.
constexpr float kRainbowBeat = 0.1f;
/// How long a spark flies: to a cell beside the rainbow, and how much longer to the farthest one.
constexpr float kShortestFlightSeconds = 0.6f;
constexpr float kFarFlightExtraSeconds = 0.7f;
constexpr float kRainbowFuseSeconds = 0.3f;
constexpr float kRainbowMergeSeconds = 2.5f;
constexpr float kDiscWindUpSeconds = 0.12f;

/// The chips that are not being removed, in cells that can be crushed.
std::vector<Chip*> CrushableChips(const BoardManager& board) {
    std::vector<Chip*> chips = board.AllChips();
    // The cell is used without a null check, so this relies on `AllChips` giving only chips that
    // stand in one.
    std::erase_if(chips, [](const Chip* chip) { return chip->destroying || !chip->Cell()->canBeCrush; });
    return chips;
}

/// The cells of the chips of one colour, in random order. For -1 that is the most frequent colour, and of
/// equally frequent ones the lowest id.
std::vector<Ref<Slot>> ShuffledCellsOfColor(const std::vector<Chip*>& chips, int colorId) {
    if (colorId == -1) {
        std::array<int, kChipColors> counts{};
        for (const Chip* chip : chips) {
            if (IsChipColor(chip->id)) {
                ++counts[chip->id];
            }
        }
        // `max_element` returns the first of equal maxima: counts of 4, 7, 7, 2, 0, 1 give colour
        // 1. If no chip has a colour, the result is 0, which then matches nothing, and the list
        // stays empty.
        colorId = static_cast<int>(std::ranges::max_element(counts) - counts.begin());
    }

    std::vector<Ref<Slot>> cells;
    for (const Chip* chip : chips) {
        if (chip->id == colorId) {
            // Cells are kept instead of chips, since a chip can be removed or replaced while the
            // routine waits between targets.
            cells.emplace_back(chip->Cell());
        }
    }
    Utils::Shuffle(cells);
    return cells;
}

void EmptyDrinkByForce(BlockInterface& block) {
    // The cast gives null for other kinds of block, which are left as they are.
    if (auto* drink = dynamic_cast<SpriteDrink*>(&block)) {
        drink->CrushByForce();
    }
}

void ProcessWorkingBlock(BlockInterface& block) {
    EmptyDrinkByForce(block);
    block.CrushByBooster(BoosterType::Bomb);
}

} // namespace

REGISTER_COMPONENT(RainbowChipMixEffect);
REGISTER_COMPONENT(RainbowBombMixEffect);
REGISTER_COMPONENT(RainbowRainbowMixEffect);

// With a plain chip

void RainbowChipMixEffect::StartMixEffect() {
    StartRoutine(ClearColor());
}

Routine RainbowChipMixEffect::ClearColor() {
    // Taken while the rainbow is still in its cell; the floor crush at the end needs the position
    // after `ParentRemove`.
    const BlastOrigin origin{
        .cell = Cell()->Position(), .colorId = targetId, .jelly = Cell()->IsPaintedJelly};
    AttachEffect(SpawnStringBlockType::RainbowBombUse, Owner());
    game->EventCounter();
    // This local lives as long as the routine, so the lock spans all the waits below and is let go
    // when the routine ends or is stopped.
    const ActivityHold dropLock = game->dropLocks.Hold();
    co_await Seconds(kRainbowBeat);

    const std::vector<Ref<Slot>> targets = ShuffledCellsOfColor(CrushableChips(*board), targetId);
    game->EventCounter();
    const ScopedSoundLoop hum(SFXIndex::RainbowBombLoop);
    SoundSFX::Play(SFXIndex::RainbowBombStart);
    for (const Ref<Slot>& target : targets) {
        // The chip may have gone since the cells were picked. A skipped target still takes its
        // beat.
        if (target && target->GetChip()) {
            ThrowAt(origin, *target);
        }
        co_await Seconds(kRainbowBeat);
    }
    // Chips that fell before the last spark lands would leave a piece of this colour.
    co_await Seconds(kShortestFlightSeconds + kFarFlightExtraSeconds);

    SoundSFX::Play(SFXIndex::RainbowBombEnd);
    ParentRemove();
    Blast::CrushFloor(origin.cell, ScoreType::Match3);
    Finish();
}

void RainbowChipMixEffect::ThrowAt(const BlastOrigin& origin, const Slot& target) {
    /// In cells: about the diagonal of the board.
    constexpr float kFarthest = 11;
    // A target 3 cells across and 4 up is 5 cells away, so `far` is 5 / 11, about 0.45, and the
    // flight takes about 0.92 seconds. From 11 cells on, `far` stays at 1 and the flight at 1.3
    // seconds, the time that `ClearColor` waits after its last throw.
    const float far =
        std::min(1.0f, glm::length(Vec2(target.x - origin.cell.x, target.y - origin.cell.y)) / kFarthest);
    const float seconds = kShortestFlightSeconds + kFarFlightExtraSeconds * far;

    // The crush gets the same delay as the spark's flight, so that both arrive together.
    board->DelaySlotCrush(seconds, target.x, target.y,
                          {.radius = true,
                           .scoreType = ScoreType::ChipCrushByItemBlock,
                           .fromCrushId = origin.colorId,
                           .doPaintJelly = origin.jelly});
    SoundSFX::PlayCap(SFXIndex::RainbowBombThrowEffect);
    SoundSFX::PlayCapDelay(board, seconds, SFXIndex::RainbowBombDamagedBlock);

    if (SceneObject* spark = ShowEffect(SpawnStringEffectType::RainbowThrow, PlaceOf(Owner()), seconds)) {
        // Tweens that still run on the spark would work against the new move and scale.
        KillTweens(spark);
        spark->scale = baseScale;
        // The caller has just checked that the cell has a chip, with no wait in between.
        TweenLocalMove(spark, PlaceOf(target.GetChip()->Owner()), seconds).SetEase(Ease::InOutCubic);
        Sequence(spark)
            .Append(TweenScale(spark, 0.6f + 1.2f * far, seconds / 2).SetEase(Ease::InCubic))
            .Append(TweenScale(spark, 0.6f, seconds / 2));
    }
}

// With a bomb or a line bomb

void RainbowBombMixEffect::StartMixEffect() {
    StartRoutine(TransformAndFire());
}

bool RainbowBombMixEffect::MakesLineBombs() const {
    return targetBomb == Powerup::ColorHBomb || targetBomb == Powerup::ColorVBomb;
}

bool RainbowBombMixEffect::IsOfMadeKind(const Chip& chip) const {
    // Both directions count, whichever of the two `targetBomb` holds at the moment.
    if (MakesLineBombs()) {
        return chip.chipType == ChipType::HBomb || chip.chipType == ChipType::VBomb;
    }
    return chip.chipType == (targetBomb == Powerup::CandyChip ? ChipType::CandyChip : ChipType::SimpleBomb);
}

Routine RainbowBombMixEffect::TransformAndFire() {
    const BlastOrigin origin = Begin();
    AttachEffect(SpawnStringBlockType::RainbowBombUse, Owner());
    const ActivityHold dropLock = game->dropLocks.Hold();
    const ScopedSoundLoop hum(SFXIndex::RainbowBombLoop);
    SoundSFX::Play(SFXIndex::RainbowBombStart);

    std::vector<Chip*> plainChips;
    std::vector<Ref<Slot>> cellsToFire;
    for (Chip* chip : CrushableChips(*board)) {
        if (chip->chipType == ChipType::SimpleChip) {
            plainChips.push_back(chip);
        } else if (IsOfMadeKind(*chip)) {
            // Special chips of the made kind are fired whatever their colour, and before the new
            // ones, as they enter the list first. Other special chips are neither changed nor
            // queued here.
            cellsToFire.emplace_back(chip->Cell());
        }
    }

    // For a `targetId` of -1 the most frequent colour is counted among the plain chips alone.
    const std::vector<Ref<Slot>> targets = ShuffledCellsOfColor(plainChips, targetId);
    for (const Ref<Slot>& target : targets) {
        if (MakesLineBombs()) {
            // The field itself is overwritten, but with a line bomb either way, so
            // `MakesLineBombs` stays true for the next target.
            targetBomb = RulesRandom().Chance(0.5f) ? Powerup::ColorHBomb : Powerup::ColorVBomb;
        }
        board->spawner.AddPowerup(target->x, target->y, targetBomb);
        cellsToFire.push_back(target);
        ShowBolt(PlaceOf(Owner()), target->WorldPosition());
        SoundSFX::PlayCap(SFXIndex::Fusion);
        co_await Seconds(kRainbowBeat);
    }
    co_await Seconds(kRainbowFuseSeconds);

    game->EventCounter();
    for (const Ref<Slot>& cell : cellsToFire) {
        Chip* chip = cell->GetChip();
        // An earlier bomb in the list may have set this one off already. It is passed over without
        // a beat.
        if (!chip || chip->destroying) {
            continue;
        }

        if (origin.jelly) {
            cell->PaintJelly(true);
        }
        if (BlockInterface* block = cell->GetBlock()) {
            block->BlockCrush(-1, -1);
        }
        chip->DestroyChip();
        co_await Seconds(kRainbowBeat);
    }
    co_await Seconds(kRainbowBeat);

    Blast::CrushFloor(origin.cell, ScoreType::Match3);
    SoundSFX::Play(SFXIndex::RainbowBombEnd);
    Finish();
}

// With another rainbow bomb

void RainbowRainbowMixEffect::StartMixEffect() {
    StartRoutine(MergeAndBurst());
}

Routine RainbowRainbowMixEffect::MergeAndBurst() {
    const BlastOrigin origin = Begin();
    const ActivityHold dropLock = game->dropLocks.Hold();
    ShowEffect(SpawnStringBlockType::RainbowRainbowMixMake, PlaceOf(Owner()) + Vec2(-1, 21), 3.45f);
    SoundSFX::PlayCap(SFXIndex::RainbowRainbowBombMix);
    co_await Seconds(kRainbowMergeSeconds);

    ShowEffect(SpawnStringEffectType::RainbowRainbowMixRemove, PlaceOf(Owner()), 1.9f);
    // Awaited and not just started, because the drop lock is a local of this routine and has to
    // outlast the rings.
    co_await Spread(origin, false);
}

Routine RainbowRainbowMixEffect::BoosterKingCandyEffect() {
    const BlastOrigin origin = Begin();
    const ActivityHold dropLock = game->dropLocks.Hold();
    ShakeBoard(20, 1.3f);
    co_await Spread(origin, true);
}

Routine RainbowRainbowMixEffect::Spread(BlastOrigin origin, bool byBooster) {
    // `origin` is this routine's own copy, so the caller's stays unchanged.
    origin.subId = -1;
    co_await Seconds(kDiscWindUpSeconds);
    // The callback sets what happens to blocks: drinks are emptied in both cases, and the booster
    // also hits the block as a bomb would.
    co_await Blast::Play(origin, Blast::Disc(), byBooster ? ProcessWorkingBlock : EmptyDrinkByForce);
    Finish();
}

} // namespace plum
