/*
 * Moves crows over the board by swapping them with neighbouring chips, and sends them off when
 * hit. `PickSide` finds a side, `Hop` plays the swap and `TradePlaces` then changes the cells. A
 * magical crow prefers to `Attack` a special chip and hops only if it finds none. Crows move at
 * the same time, so they claim chips through `isLockOnCrowMove` and `targetAttakMagicCrow`, and a
 * hit during a move is noticed through `destroying`.
 */
#include "map3/board/blocks/crow.h"

#include "core/sound/sound_sfx.h"
#include "engine/base/random.h"
#include "engine/effects/animator.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/cells/slot.h"
#include "map3/board/chips/chip.h"
#include "map3/play/effects/board_effects.h"
#include "map3/play/effects/map_pools.h"
#include "map3/play/goals/map_goals.h"
#include "map3/play/loop/game_main.h"
#include "map3/play/turn_mechanics/turn_mechanics.h"

namespace plum {

/// The differences between the two kinds of crow.
struct CrowTraits {
    // Also tells the two kinds apart in `RemoveCrow`, where only the plain crow plays the hit
    // sound.
    CollectBlockType goal;
    IdleAnimationType idle;
    /// The scale of its sitting picture.
    float size;
    /// Seconds of a move that pass before it takes off.
    float takeOffDelay;
    SpawnStringGamePlayingType moving;
    SpawnStringGamePlayingType hit;
    SpawnStringGamePlayingType leaving;
};

namespace {

constexpr CrowTraits kPlainCrow{CollectBlockType::Crow,
                                IdleAnimationType::Crow,
                                0.9f,
                                0.0833f,
                                SpawnStringGamePlayingType::CrowMove,
                                SpawnStringGamePlayingType::CrowBeAttacked,
                                SpawnStringGamePlayingType::CrowRemove};

constexpr CrowTraits kMagicalCrow{CollectBlockType::MagicalCrow,
                                  IdleAnimationType::MagicalCrow,
                                  0.8f,
                                  0,
                                  SpawnStringGamePlayingType::MagicalCrowMove,
                                  SpawnStringGamePlayingType::MagicalCrowBeAttacked,
                                  SpawnStringGamePlayingType::MagicalCrowRemove};

constexpr float kCrowHitSeconds = 0.583f;
constexpr float kCrowLeaveDelay = 0.1f;

// A magical crow's attack, step by step in seconds, and how long its two effects are shown.
constexpr float kSpellWindUpSeconds = 0.26f;
constexpr float kSpellFlightSeconds = 0.34f;
constexpr float kSpellWorkSeconds = 0.1f;
constexpr float kSpellRestSeconds = 0.4f;
// The four waits of an attack add up to 0.26 + 0.34 + 0.1 + 0.4 = 1.1 seconds, so this pose lasts
// just until the crow's own picture returns.
constexpr float kSpellPoseSeconds = 1.117f;
constexpr float kSpellImpactSeconds = 0.667f;

/// Goal pieces are spared: a level that lost one could not be won.
bool IsPreyOfMagicalCrow(const Chip& chip) {
    switch (chip.chipType) {
    case ChipType::SimpleChip:
    case ChipType::BringDown:
    case ChipType::OreoCracker:
    case ChipType::NumberChocolate: return false;
    // A chip that another crow has claimed is refused, so two crows never spend their attacks on
    // the same one.
    default: return !chip.targetAttakMagicCrow;
    }
}

} // namespace

REGISTER_COMPONENT(Crow);
REGISTER_COMPONENT(MagicalCrow);

Crow::Crow() : Crow(kPlainCrow) {}

// `traits` is a reference, so the argument must outlive the crow; the two constants above do.
Crow::Crow(const CrowTraits& crowTraits) : BlockInterface({.hammer = true}), traits(crowTraits) {
    aniType = traits.idle;
}

Side Crow::PickSide(const std::function<bool(const Chip&)>& accepts) const {
    std::vector<Side> sides;
    for (const Side side : Utils::straightSides) {
        const Slot* cell = board->GetNearSlot(slot->x, slot->y, side);
        // Cells beyond the edge come back null, and `accepts` is only called with a chip that
        // exists.
        if (cell && !cell->GetBlock() && cell->GetChip() && accepts(*cell->GetChip())) {
            sides.push_back(side);
        }
    }
    return sides.empty() ? Side::Null : RulesRandom().Pick(sides);
}

void Crow::Face(Side side) {
    // Moves up or down keep the last facing. Turned right, a plain crow's picture gets the scale
    // -0.9 by 0.9.
    if (side == Side::Left || side == Side::Right) {
        dir = side;
        look->scale = Vec2(Mirror(), 1) * traits.size;
    }
}

Routine Crow::DoMoveCrow() {
    if (const Side side = PickSide([](const Chip& chip) { return !chip.isLockOnCrowMove; });
        side != Side::Null) {
        co_await Hop(side);
    }
}

// `side` must come from `PickSide` without a wait in between, because the target cell and its chip
// are used unchecked.
Routine Crow::Hop(Side side) {
    constexpr float kSeconds = GameMain::CrowMovingTime;
    const Ref<Slot> target = board->GetNearSlot(slot->x, slot->y, side);
    const Ref<Chip> chip = target->GetChip();
    // Claimed before the first wait, so that crows choosing later pass over this chip.
    chip->isLockOnCrowMove = true;

    Face(side);
    ShowPictures(false);
    SoundSFX::PlayCap(SFXIndex::CrowMove);
    if (SceneObject* flier = ShowEffect(traits.moving, Place(), kSeconds)) {
        flier->scale.x = Mirror();
        KillTweens(flier);
        // The flight is shortened by its delay, so the crow lands just as the chip's slide the
        // other way ends.
        TweenLocalMove(flier, PlaceOf(target->Owner()), kSeconds - traits.takeOffDelay)
            .SetDelay(traits.takeOffDelay)
            .SetEase(Ease::Linear);
    }
    const Tween slide = TweenMove(chip->Owner(), slot->WorldPosition(), kSeconds).SetEase(Ease::Linear);
    co_await Seconds(kSeconds);

    // Stopped before the trade, or the slide could still move the chip after `TradePlaces` has set
    // its position.
    slide.Kill();
    chip->isLockOnCrowMove = false;
    // A crow hit on the way keeps its old cell, and `RemoveCrow` is already showing its end.
    if (!destroying) {
        TradePlaces(*target);
        ShowPictures(true);
    }
}

void Crow::TradePlaces(Slot& target) {
    Slot& home = *slot;
    // The old cell gives up the crow before it takes the chip, and gravity follows the block: on
    // in the cell it leaves, off in the one it enters.
    home.SetBlock(nullptr);
    home.gravity = true;
    // The chip may have gone during the hop; then the old cell is left empty.
    if (Chip* chip = target.GetChip()) {
        home.SetChip(chip);
        chip->Owner()->position = Vec3(0);
    }

    slot = &target;
    target.gravity = false;
    target.SetBlock(this);
    Owner()->position = Vec3(0);
}

void Crow::BlockCrush(int /*fromCrushId*/, int /*subId*/) {
    if (TakeHitOfThisEvent()) {
        destroying = true;
        StartRoutine(RemoveCrow());
    }
}

Routine Crow::RemoveCrow() {
    MapGoals& goals = game->Goals();
    // Done before the first wait, so the board's list no longer offers a crow that is leaving.
    std::erase(board->listCrowBlock, this);
    if (traits.goal == CollectBlockType::Crow) {
        SoundSFX::PlayCap(SFXIndex::CrowHit);
    }
    goals.PrevThrowCollectItem(traits.goal);
    ShowPictures(false);
    if (SceneObject* effect = ShowEffect(traits.hit, Place(), kCrowHitSeconds)) {
        effect->scale.x = Mirror();
    }
    co_await Seconds(kCrowHitSeconds);

    // A crow that no goal needs flies off to the upper left, and fades.
    const bool needed = goals.Remaining(traits.goal) != 0;
    SceneObject* bird = SpawnGoalPiece(traits.leaving, Place());
    if (bird && !needed) {
        bird->GetComponentInChildren<Animator>()->Play("Flee");
    }
    SoundSFX::PlayCap(needed ? SFXIndex::CrowFly : SFXIndex::CrowFlyShort);
    goals.ThrowCollectItem(bird, traits.goal, kCrowLeaveDelay, &MapPools::GamePlaying());
    Remove();
}

MagicalCrow::MagicalCrow() : Crow(kMagicalCrow) {}

void MagicalCrow::PlayIdleAnimation(IdleAnimationType type,
                                    const std::shared_ptr<AnimationProperty>& property) {
    // Requests for the plain crow's idle animation are ignored; the others go to the base class.
    if (type != IdleAnimationType::Crow) {
        Crow::PlayIdleAnimation(type, property);
    }
}

Routine MagicalCrow::DoMoveCrow() {
    // Attackers choose and claim at once, without waiting a frame. The hopping crows below rely on
    // that.
    if (const Side side = PickSide(IsPreyOfMagicalCrow); side != Side::Null) {
        co_await Attack(side);
        co_return;
    }

    // By the next frame every crow that attacks has claimed its chip.
    co_await NextFrame();
    // Chosen afresh after the wait, leaving out chips that are being swapped or are under a spell.
    const Side side =
        PickSide([](const Chip& chip) { return !chip.isLockOnCrowMove && !chip.targetAttakMagicCrow; });
    if (side != Side::Null) {
        co_await Hop(side);
    }
}

Routine MagicalCrow::Attack(Side side) {
    ++game->Mechanics().magicalCrowHitCount;
    const Ref<Slot> target = board->GetNearSlot(slot->x, slot->y, side);
    const Ref<Chip> prey = target->GetChip();
    // The claim names this crow, so that it can later tell its own claim from another's.
    prey->targetAttakMagicCrow = this;

    Face(side);
    ShowPictures(false);
    if (SceneObject* spell =
            ShowEffect(SpawnStringGamePlayingType::MagicalCrowAttack, Place(), kSpellPoseSeconds)) {
        spell->scale = Vec2(Mirror(), 1) * traits.size;
    }
    co_await Seconds(kSpellWindUpSeconds);

    SoundSFX::PlayCap(SFXIndex::CrowBoomBlock);
    co_await Seconds(kSpellFlightSeconds);

    ShowEffect(SpawnStringGamePlayingType::MagicalCrowAttackedBlock, PlaceOf(target->Owner()),
               kSpellImpactSeconds);
    co_await Seconds(kSpellWorkSeconds);

    // A plain crow may have traded places with the chip meanwhile, which saves it.
    if (Chip* chip = target->GetChip(); chip && chip == prey) {
        chip->HideChip(true);
    } else if (prey && prey->targetAttakMagicCrow == this) {
        prey->targetAttakMagicCrow = nullptr;
    }
    co_await Seconds(kSpellRestSeconds);

    // A crow hit during its attack stays hidden, since `RemoveCrow` shows it through effects.
    ShowPictures(!destroying);
}

} // namespace plum
