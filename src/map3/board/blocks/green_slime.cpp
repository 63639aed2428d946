/*
 * Spreads slime from a parent over neighbouring chips, and holds it back when the player hits it.
 * `Breeding` asks `CanBreeding` whether to start; a hit on the parent or on one of its children
 * clears that flag. `DoBreeding` then wakes the parent, picks a chip's cell beside the connected
 * slime, shows the stretch and lays a child there. The child remembers its parent, which is how
 * its own end reaches the flag.
 */
#include "map3/board/blocks/green_slime.h"

#include "engine/base/lists.h"
#include "engine/base/random.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/cells/slot.h"
#include "map3/board/cells/slot_gravity.h"
#include "map3/board/chips/scoped_switches.h"
#include "map3/play/boosters/magic_hammer.h"
#include "map3/play/effects/board_effects.h"

namespace plum {

namespace {

// A breeding, in seconds: the parent swells, then the slime stretches into the new cell.
constexpr float kSlimeBreedPoseSeconds = 1.217f;
// Swelling and stretching take 0.5 + 0.667 = 1.167 seconds, so the new child is laid 0.05 seconds
// before the parent's pose ends.
constexpr float kSlimeSwellSeconds = 0.5f;
constexpr float kSlimeStretchSeconds = 0.667f;

constexpr float kSlimePopSeconds = 0.333f;

bool HoldsBlockOfKind(const Slot* cell, IBlockType kind) {
    return cell && cell->GetBlock() && cell->GetBlock()->blockType == kind;
}

/// Walks from `cell` through the slime children that touch it, and lists the chips' cells beside them.
void SearchAroundSlime(const Slot& cell, std::vector<const Slot*>& searched, std::vector<Slot*>& available) {
    for (const Side side : Utils::straightSides) {
        Slot* neighbour = cell.Board().GetNearSlot(cell.x, cell.y, side);
        if (neighbour && !neighbour->GetBlock() && neighbour->GetChip()) {
            // Duplicates are kept: a cell that touches two slimes of the group is listed twice,
            // and so is twice as likely to be picked.
            available.push_back(neighbour);
        } else if (HoldsBlockOfKind(neighbour, IBlockType::GreenSlimeChild) &&
                   !Contains(searched, neighbour)) {
            // Noted before the recursion, so that neighbouring children do not send the walk back
            // and forth without end. The parent's cell needs no note, as its kind is not that of a
            // child.
            searched.push_back(neighbour);
            SearchAroundSlime(*neighbour, searched, available);
        }
    }
}

} // namespace

REGISTER_COMPONENT(GreenSlimeParent);
REGISTER_COMPONENT(GreenSlimeChild);

GreenSlimeParent::GreenSlimeParent()
    : Creature({.stunStart = {SpawnStringEffectType::GreenSlimeParentStunStart, 0.167f},
                .stunLoop = SpawnStringEffectType::GreenSlimeParentStunLoop,
                .stunEnd = {SpawnStringEffectType::GreenSlimeParentStunEnd, 0.333f},
                .deathStart = {SpawnStringEffectType::GreenSlimeParentDeathStart, 0.417f},
                .deathLoop = SpawnStringEffectType::GreenSlimeParentDeathLoop}) {}

void GreenSlimeParent::BlockCrush(int /*fromCrushId*/, int /*subId*/) {
    // A stunned parent ignores further hits. Under the magic hammer the stun is left out, since
    // `CrushByBooster` handles that hit.
    if (!BoosterMagicHammer::IsMagicHammerUsing() && !isCrushed && !looksStunned) {
        CanBreeding = false;
        StartRoutine(StunnedByCrush());
    }
}

Routine GreenSlimeParent::StunnedByCrush() {
    SoundSFX::PlayCap(SFXIndex::GreenSlimeParentHit);
    ShowCrushEffect();
    co_await FallStunned();
    SoundSFX::PlayCap(SFXIndex::GreenSlimeParentStun);
}

void GreenSlimeParent::OnKilled() {
    SoundSFX::PlayCap(SFXIndex::GreenSlimeParentHit);
    ShowCrushEffect();
}

void GreenSlimeParent::Breeding() {
    // The exchange both reads and restores the flag, so a hit costs one breeding: the next call
    // only sets it to true, and the one after breeds. A stunned parent wakes only then.
    if (!isCrushed && std::exchange(CanBreeding, true)) {
        StartRoutine(DoBreeding());
    }
}

std::vector<Slot*> GreenSlimeParent::FindAvailableSlot() const {
    std::vector<const Slot*> searched;
    std::vector<Slot*> available;
    SearchAroundSlime(*slot, searched, available);
    return available;
}

Routine GreenSlimeParent::DoBreeding() {
    co_await WakeUp();

    // Created after the waking pose and held until the routine ends, so it covers the search, the
    // stretch and the new child.
    const ScopedPlayStop playStop;
    std::vector<Slot*> available = FindAvailableSlot();
    if (!available.empty()) {
        const Ref<Slot> target = RulesRandom().Pick(available);
        SoundSFX::PlayCap(SFXIndex::GreenSlimeParentBreed);
        // Not awaited, so the pose runs on while the steps below keep their own time.
        StartRoutine(Perform({SpawnStringEffectType::GreenSlimeParentBreed, kSlimeBreedPoseSeconds}));
        co_await Seconds(kSlimeSwellSeconds);

        SoundSFX::PlayCapDelay(this, 0.3f, SFXIndex::GreenSlimeMake);
        ShowSpreading(*target);
        co_await Seconds(kSlimeStretchSeconds);

        // Another block may have taken the cell during the waits; then no child is laid.
        if (!target->GetBlock()) {
            ChipCover& child = CoverChip(*target, "Obstacle_Slime_idle", "GreenSlimeChild");
            // The cast relies on the template holding a `GreenSlimeChild`.
            static_cast<GreenSlimeChild&>(child).parentSlime = this;
        }
    }
    SlotGravity::Reshading();
}

void GreenSlimeParent::ShowSpreading(const Slot& target) {
    const auto sourceOf = [&](Side travel) {
        // Slime that travels down comes from the cell above, hence the mirrored side.
        return board->GetNearSlot(target.x, target.y, Utils::MirrorSide(travel));
    };
    std::vector<Side> ways(Utils::straightSides.begin(), Utils::straightSides.end());
    std::erase_if(ways, [&](Side way) {
        return !HoldsBlockOfKind(sourceOf(way), IBlockType::GreenSlime) &&
               !HoldsBlockOfKind(sourceOf(way), IBlockType::GreenSlimeChild);
    });
    // The slime beside the target may have been popped while the parent swelled. The child then
    // appears without a stretch.
    if (ways.empty()) {
        return;
    }

    // The four effects of a kind are in the order of the straight sides.
    const Side way = LooksRandom().Pick(ways);
    const int index = static_cast<int>(way) - static_cast<int>(Side::Top);
    const Slot& source = *sourceOf(way);
    const Vec2 place = PlaceOf(source.Owner());
    // Only a child hides and plays the start effect; a parent is already in its breeding pose.
    if (auto* child = dynamic_cast<GreenSlimeChild*>(source.GetBlock())) {
        child->HideFor(kSlimeStretchSeconds);
        ShowEffect(NthOf(SpawnStringEffectType::GreenSlimeBreedingStartT, index), place,
                   kSlimeStretchSeconds);
    }
    ShowEffect(NthOf(SpawnStringEffectType::GreenSlimeBreedingEndT, index), place, 0.833f);
}

void GreenSlimeChild::BlockCrush(int /*fromCrushId*/, int /*subId*/) {
    if (!TakeHitOfThisEvent()) {
        return;
    }

    destroying = true;
    if (parentSlime) {
        // Popping a child costs its parent the next breeding, just as a hit on the parent does.
        parentSlime->CanBreeding = false;
    }
    SoundSFX::PlayCap(SFXIndex::GreenSlimeRemove);
    ShowEffect(SpawnStringEffectType::GreenSlimePop, Place(), 1);
    StartRoutine(Uncover(kSlimePopSeconds));
}

void GreenSlimeChild::HideFor(float seconds) {
    ShowPictures(false);
    // A child popped in the meantime stays hidden.
    After(seconds, [this] { ShowPictures(!destroying); });
}

} // namespace plum
