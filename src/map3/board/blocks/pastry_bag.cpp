/*
 * Runs the turns of a bag that throws chocolate jails over plain chips. ShotChocolate is its step
 * of the turn: a hit since the last step makes it skip, otherwise it wakes, counts the turn and,
 * once enough have passed, hands over to DoShotChocolate. BlockCrush comes in from the side of the
 * hits and reaches the turn step through isStunned. A shot claims its cell at once and spends the
 * rest of its time on pictures and sounds.
 */
#include "map3/board/blocks/pastry_bag.h"

#include "engine/base/random.h"
#include "map3/board/blocks/breakable_blocks.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/cells/slot.h"
#include "map3/board/cells/slot_gravity.h"
#include "map3/board/chips/chip.h"
#include "map3/board/chips/scoped_switches.h"
#include "map3/play/boosters/magic_hammer.h"
#include "map3/play/effects/board_effects.h"

namespace plum {

namespace {

/// Its picture is drawn to stand this far from the middle of the cell.
constexpr Vec2 kBagOffset{1.7f, 10};

// A shot, in seconds: the bag squeezes, the drop flies, the chocolate sets.
constexpr float kBagShotPoseSeconds = 1.647f;
constexpr float kBagSqueezeSeconds = 0.567f;
constexpr float kChocolateFlightSeconds = 1.1f;
constexpr float kJailSetSeconds = 1.083f;

// A cell is ruled out by the block in it and also by three kinds in the board's data, so a kind
// listed there keeps the shot away even when GetBlock returns nothing.
bool CanTakeJail(const Slot& cell) {
    const MapBoardData& data = *cell.Board().boardData;
    const BoardPosition at = cell.Position();
    const bool isCovered = cell.GetBlock() || data.blocks[at] == IBlockType::ChocolateJail ||
                           data.blocks[at] == IBlockType::GreenSlime ||
                           data.blocks[at] == IBlockType::GreenSlimeChild;
    return cell.HoldsPlainChip() && !isCovered && !data.rail[at] && data.tunnel[at] == 0 &&
           !data.dicGeneratorDropBlock.contains(at) && !data.dicGeneratorSpecialDropBlock.contains(at);
}

} // namespace

REGISTER_COMPONENT(PastryBag);

PastryBag::PastryBag()
    : Creature({.stunStart = {SpawnStringEffectType::PastryBagStunStart, 0.583f},
                .stunLoop = SpawnStringEffectType::PastryBagStunLoop,
                .stunEnd = {SpawnStringEffectType::PastryBagStunEnd, 0.15f},
                .deathStart = {SpawnStringEffectType::PastryBagDamaged, 0.833f},
                .deathLoop = SpawnStringEffectType::PastryBagCrushed}) {
    aniType = IdleAnimationType::PastryBag;
}

void PastryBag::Initialize() {
    Creature::Initialize();
    Owner()->position += Vec3(kBagOffset, 0);
}

void PastryBag::BlockCrush(int /*fromCrushId*/, int /*subId*/) {
    // It leaves the block grid with its first hit, although it stays in its cell.
    Crush();
    if (BoosterMagicHammer::IsMagicHammerUsing() || isStunned || isCrushed) {
        return;
    }

    isStunned = true;
    ShowCrushEffect();
    // ShotChocolate clears isStunned without waking the bag, so a hit after a skipped turn can
    // find it still looking stunned. The fall is not played again then, but the next turn is lost
    // all the same.
    if (!looksStunned) {
        SoundSFX::PlayCap(SFXIndex::PastryBagStun);
        StartRoutine(FallStunned());
    }
}

Routine PastryBag::ShotChocolate() {
    // The exchange uses up the stun, so one hit costs one turn. That turn is not counted towards
    // the next shot.
    if (isCrushed || std::exchange(isStunned, false)) {
        co_return;
    }
    co_await WakeUp();

    // The count is compared before it is raised. With makeTurnCount 1, the first turn finds 0 and
    // only counts, and the second finds 1, resets and shoots. The reset stands even if no cell can
    // take a jail.
    if (currentTurnCount++ >= makeTurnCount) {
        currentTurnCount = 0;
        co_await DoShotChocolate();
    }
}

Routine PastryBag::DoShotChocolate() {
    std::vector<Slot*> targets = board->AllSlots();
    std::erase_if(targets, [](const Slot* cell) { return !CanTakeJail(*cell); });
    if (targets.empty()) {
        co_return;
    }

    // The jail stands from now on, invisible, so that no other bag aims at the same chip.
    Slot& target = *RulesRandom().Pick(targets);
    const Vec2 place = PlaceOf(target.Owner());
    const Ref<ChocolateJail> jail =
        static_cast<ChocolateJail*>(&CoverChip(target, "ChocolateJail", "ChocolateJail"));
    jail->SetVisible(false);

    // Held until the routine ends, 0.567 + 1.1 + 1.083 = 2.75 seconds later. The pose runs beside
    // these waits: it ends at 1.647, just before the drop lands at 1.667.
    const ScopedPlayStop playStop;
    StartRoutine(Perform({SpawnStringEffectType::PastryBagAction, kBagShotPoseSeconds}));
    SoundSFX::PlayCapDelay(this, 0.416f, SFXIndex::PastryBagAction);
    co_await Seconds(kBagSqueezeSeconds);

    StartRoutine(ThrowDrop(SpawnStringEffectType::ThrowingChocolateDrop, Place(), place));
    co_await Seconds(kChocolateFlightSeconds);

    ShowEffect(SpawnStringEffectType::ChocolateJailMake, place - Vec2(0, BoardManager::slotoffset / 2),
               kJailSetSeconds);
    SoundSFX::PlayCapDelay(this, 0.333f, SFXIndex::PastryBagChocolateJailCreate);
    co_await Seconds(kJailSetSeconds);

    // The jail may have been destroyed during the waits, which is why it is kept as a Ref and
    // tested here.
    if (jail) {
        jail->SetVisible(true);
    }
    SlotGravity::Reshading();
}

} // namespace plum
