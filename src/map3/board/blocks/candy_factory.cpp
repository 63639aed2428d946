/*
 * Counts hits on a jam bottle and, once it is full, recolours random plain chips. `BlockCrush` or
 * a booster starts `SpreadJam`, which waits for its turn, lets `ThrowJam` choose the chips and
 * then refills the counter. Each chosen chip gets its own `ThrowJamDrop`, which checks the cell
 * again on landing, because the board can change during the waits.
 */
#include "map3/board/blocks/candy_factory.h"

#include "core/sound/sound_sfx.h"
#include "core/util/utils.h"
#include "engine/effects/animator.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/cells/slot.h"
#include "map3/board/chips/chip.h"
#include "map3/play/effects/board_effects.h"
#include "map3/play/loop/game_main.h"
#include "map3/play/matching/map_hints.h"
#include "map3/play/turn_mechanics/turn_mechanics.h"

namespace plum {

namespace {

/// Between two drops after a hit of the hammer.
constexpr float kJamDropInterval = 0.1f;

} // namespace

REGISTER_COMPONENT(CandyFactory);

void CandyFactory::Initialize() {
    BlockInterface::Initialize();
    needCreateCandyCount = CreateCount;
}

void CandyFactory::BlockCrush(int /*fromCrushId*/, int /*subId*/) {
    // With a `CreateCount` of 3 the hits leave 2, 1 and 0, and the 0 starts the throw. Later hits
    // take the count below zero and are ignored until `SpreadJam` resets it. The order matters: a
    // refused hit must not lower the count.
    if (!TakeHitOfThisEvent() || game->isGameResult || --needCreateCandyCount < 0) {
        return;
    }

    SoundSFX::PlayCap(SFXIndex::JamFilling);
    ShowCrushEffect();
    ShowFilling(needCreateCandyCount);
    Flinch();
    if (needCreateCandyCount == 0) {
        StartRoutine(SpreadJam(false, false));
    }
}

void CandyFactory::SpewCandyByBooster(BoosterType booster) {
    if (booster == BoosterType::Hammer || booster == BoosterType::Bomb) {
        StartRoutine(SpreadJam(true, booster == BoosterType::Hammer));
    }
}

void CandyFactory::ShowFilling(int hitsNeeded) {
    // A little jam always stays in the bottle, and shows its colour.
    constexpr float kDregs = 0.15f;
    // For 1 hit needed of 3 the share is 0.67 and the scale 0.15 + 0.85 * 0.67, about 0.72.
    // Without the casts the integer division would give 0 here. `CreateCount` must not be 0.
    const float share = 1 - static_cast<float>(hitsNeeded) / static_cast<float>(CreateCount);
    KillTweens(filling);
    TweenScale(filling, Vec2(1, Lerp(kDregs, 1.0f, share)), 0.35f);
}

void CandyFactory::PlayClip(std::string_view name) {
    Owner()->GetComponent<Animator>()->Play(name);
}

Routine CandyFactory::SpreadJam(bool explode, bool interval) {
    if (explode) {
        // Makes hits during the wait count as surplus, as they do for a bottle filled by hits.
        needCreateCandyCount = 0;
        ShowFilling(0);
    }
    // Held to the end of the routine, so `IsCompleteBombCandyFactory` stays false through the
    // waits as well as the throw.
    const ActivityHold pending = pendingThrows.Hold();
    PlayClip("ExplodeJam");

    const auto mayThrow = [this] { return game->Mechanics().canBombCandyFactory; };
    const auto isOnlyThrower = [this] { return game->CanISpewCandyFactory(); };
    // During the waits another bottle may begin, or the time for throwing may end.
    do {
        co_await Until(mayThrow);
        co_await game->WaitForRest();
        co_await Utils::WaitFor(isOnlyThrower, GameMain::kSettleSeconds);
    } while (!mayThrow() || !isOnlyThrower());

    PlayClip("EndWating");
    // Only the picture empties here. The counter follows after the throw, so hits in between do
    // not start to fill the bottle.
    ShowFilling(CreateCount);
    co_await ThrowJam(explode ? 2 * SpewCandyCount : SpewCandyCount, interval);
    needCreateCandyCount = CreateCount;
    ShowFilling(needCreateCandyCount);

    co_await game->WaitForRest();
    game->Hints().SetBestMovesNull();
}

Routine CandyFactory::ThrowJam(int drops, bool interval) {
    const ActivityHold spewing = game->SpewingCandyFactoryCount.Hold();
    // References, since chips may vanish during the waits between this list and their drops.
    std::vector<Ref<Chip>> changeable;
    for (const Slot* cell : board->AllSlots()) {
        if (cell->HoldsPlainChip() && cell->GetChip()->id != SpewCandyID && !cell->GetBlock() &&
            !cell->isSafeObs) {
            changeable.emplace_back(cell->GetChip());
        }
    }
    co_await Seconds(RulesRandom().Range(0.01f, 0.1f));

    Utils::Shuffle(changeable);
    // Fewer chips than drops means fewer drops; the list is never lengthened.
    changeable.resize(std::min<size_t>(changeable.size(), drops));
    RoutineHandle lastDrop;
    for (const Ref<Chip>& chip : changeable) {
        // A chip that has gone or left its cell loses its drop, and no other chip replaces it.
        if (chip && chip->Cell()) {
            lastDrop = StartRoutine(ThrowJamDrop(chip->Cell()));
        }
        if (interval) {
            co_await Seconds(kJamDropInterval);
        }
    }
    co_await lastDrop;
}

Routine CandyFactory::ThrowJamDrop(Ref<Slot> target) {
    const Vec2 place = PlaceOf(target->Owner());
    SoundSFX::PlayCap(SFXIndex::JamThrowing);
    co_await ThrowDrop(NthOf(SpawnStringEffectType::JamShootRed, SpewCandyID), Place(), place);

    // Earlier drops may have set the board moving. A special chip or a goal piece that is there now stays.
    if (!target || !target->HoldsPlainChip()) {
        co_return;
    }
    ShowEffect(NthOf(SpawnStringEffectType::JamSpreadRed, SpewCandyID), place, 1.9f);
    SoundSFX::PlayCap(SFXIndex::JamDrop);

    // Read before the chip goes back to the pool, so that the new chip carries on from the same
    // spot, even in mid-fall.
    const Vec3 position = target->GetChip()->Owner()->position;
    target->GetChip()->ReturnToPool();
    board->spawner.GetNewSimpleChip(target->x, target->y, SpewCandyID)->Owner()->position = position;
}

} // namespace plum
