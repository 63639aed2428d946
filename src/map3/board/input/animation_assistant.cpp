/*
 * Moves chips between cells: the swap, the shake and the teleport. A swap runs as a routine over
 * several frames. MaySwap gates it, a ChipSwap carries the two chips and their cells through it,
 * and it ends in a combination, a kept exchange or a slide back. Pose moves only the pictures,
 * while the cells trade their chips in one step in Exchange. Other code may remove a chip between
 * two frames, so the routine asks IsIntact after its waits before it touches both chips again.
 */
#include "map3/board/input/animation_assistant.h"

#include "ads/tracking/play_counters.h"
#include "core/sound/sound_sfx.h"
#include "engine/effects/trail.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/cells/slot.h"
#include "map3/board/chips/bomb_mix_effect.h"
#include "map3/board/level/map_data.h"
#include "map3/play/boosters/lightning.h"
#include "map3/play/loop/game_main.h"
#include "map3/play/loop/map_turns.h"

#include <cmath>

namespace plum {

namespace {

/// Two chips on their way between their cells. `a` is the one that the player has dragged.
class ChipSwap {
public:
    // Neither chip may be null or outside a cell. The cells are noted once, as the fixed end
    // points that the later steps compare with.
    ChipSwap(Chip* dragged, Chip* other)
        : a(dragged), b(other), cellA(dragged->Cell()), cellB(other->Cell()),
          combines(BombMixEffect::ContainsPair(dragged->chipType, other->chipType)) {}

    /// Both chips are still in the cells where the swap has put them. Something else may remove one
    /// meanwhile.
    bool IsIntact() const {
        // Before Exchange cellA must hold a, afterwards b. The last two tests matter because an
        // empty cell would otherwise equal a chip reference that has become null.
        return cellA && cellB && cellA->GetChip() == (exchanged ? b : a) &&
               cellB->GetChip() == (exchanged ? a : b) && a && b;
    }

    /// Places the chips that far along their way. They bow out a little, to opposite sides; `bowSide` is 1 or
    /// -1.
    void Pose(float progress, float bowSide) const {
        constexpr float kBowUnits = 0.2f;

        const Vec2 placeA = cellA->Owner()->position;
        const Vec2 placeB = cellB->Owner()->position;
        const Vec2 across = cellA->x == cellB->x ? Vec2(1, 0) : Vec2(0, 1);
        // The sine is 0 at both ends of the way and 1 halfway, so the chips leave and arrive
        // exactly on the line and stray at most 0.2 units from it.
        const Vec2 bow = across * (std::sin(progress * kPi) * kBowUnits * bowSide);

        // On the way back progress can start above 1, because the forward loop stops at or past
        // the duration: 0.21 of 0.2 seconds gives 1.05, which the clamp holds at the end point.
        PutAt(*a, Lerp(placeA, placeB, Clamp01(progress)) + bow);
        // In a combination only the dragged chip travels; the other waits in its cell.
        if (!combines) {
            PutAt(*b, Lerp(placeB, placeA, Clamp01(progress)) - bow);
        }
    }

    void StampMovement() const { a->movementID = b->movementID = GameMain::Main().GetMovementID(); }

    /// Each cell takes the other's chip.
    void Exchange() {
        // Both chips are read before either cell is written. A second call undoes the first and
        // turns the flag back, which the slide back relies on.
        Chip* fromA = cellA->GetChip();
        Chip* fromB = cellB->GetChip();
        cellB->SetChip(fromA);
        cellA->SetChip(fromB);
        exchanged = !exchanged;
    }

    /// Puts the chips that are left exactly onto the cells that hold them.
    void Settle() const {
        for (Chip* chip : {a.Get(), b.Get()}) {
            // A chip that has meanwhile gone to some third cell is left alone, since its position
            // is no longer this swap's business.
            if (chip && chip->Cell() && (chip->Cell() == cellA || chip->Cell() == cellB)) {
                chip->Owner()->SetLocalPosition(Vec2(0));
            }
        }
    }

    // Looks at what the cells hold now, so it has to come after Exchange.
    bool MakesMatch() const { return cellA->slotForChip->MatchAnaliz() || cellB->slotForChip->MatchAnaliz(); }

    /// The colours that a combination is given: first the one that it clears or shows.
    std::pair<int, int> CombinationColors() const {
        const bool aIsRainbow = a->chipType == ChipType::RainbowBomb;
        const bool bIsRainbow = b->chipType == ChipType::RainbowBomb;
        const bool hasCandy = a->chipType == ChipType::CandyChip || b->chipType == ChipType::CandyChip;

        // With one rainbow the other chip's colour leads; with two, the dragged chip's does. A
        // candy without a rainbow puts the higher id first, so ids 2 and 4 give (4, 2). Other
        // pairs keep the dragged chip first.
        const bool bComesFirst = aIsRainbow || bIsRainbow ? !bIsRainbow : hasCandy && b->id > a->id;
        return bComesFirst ? std::pair(b->id, a->id) : std::pair(a->id, b->id);
    }

    const Ref<Chip> a;
    const Ref<Chip> b;
    const Ref<Slot> cellA;
    const Ref<Slot> cellB;
    const bool combines;

private:
    static void PutAt(const Chip& chip, Vec2 place) {
        // Local positions count from the cell that holds the chip now, so Pose can use the same
        // end points before and after Exchange.
        chip.Owner()->SetLocalPosition(place - Vec2(chip.Cell()->Owner()->position));
    }

    bool exchanged = false;
};

/// Notes whether the level's first move is the one that its board teaches.
void NoteFirstSwap(const ChipSwap& swap) {
    if (GameMain::Main().MoveCount() != MapData::Main().moveCount) {
        return;
    }

    const MapBoardData& data = *swap.cellA->Board().boardData;
    const bool isTaught = data.IsTutorialPair(swap.cellA->Position(), swap.cellB->Position());
    // 0 means that the board teaches no move, 1 that the taught pair was swapped, -1 that it was
    // another pair.
    AppEventManager::m_TempBox().didAreaTutorialPlay = !data.HasTutorialCells() ? 0 : isTaught ? 1 : -1;
}

// Null and a chip without a cell count as not swappable, so MaySwap can pass on whatever it is
// given.
bool IsSwappable(const Chip* chip) {
    const Slot* cell = chip ? chip->Cell() : nullptr;
    return cell && !cell->GetBlock() && !cell->IsControlLock && chip->chipType != ChipType::MouseChip;
}

} // namespace

REGISTER_COMPONENT(AnimationAssistant);

void AnimationAssistant::SwapTwoItem(Chip* a, Chip* b, Side swapDirection) {
    if (MaySwap(a, b)) {
        StartRoutine(Swap(a, b, swapDirection));
    }
}

bool AnimationAssistant::MaySwap(const Chip* a, const Chip* b) const {
    const GameMain* game = GameMain::Instance();
    return game && game->isPlaying && game->CanIAnimate() && game->MoveCount() >= 1 && !Swaping() &&
           IsSwappable(a) && IsSwappable(b) && !GameMain::IsPopupShowing();
}

Routine AnimationAssistant::Swap(Chip* a, Chip* b, Side swapDirection) {
    GameMain& game = GameMain::Main();
    ChipSwap swap(a, b);
    NoteFirstSwap(swap);
    game.EventCounter();
    game.Turns().TurnStart();

    // While the first hold lasts, Swaping() is true and MaySwap refuses another swap. The
    // combination lets go of both holds early; the other paths keep them until the routine ends.
    ActivityHold swapping = swaps.Hold();
    ActivityHold animating = game.animate.Hold();
    SoundSFX::Play(SFXIndex::BlockSwap);

    // Declared outside the loop because the slide back counts down from where the way out stopped.
    float seconds = 0;
    for (; seconds < swapDuration && swap.IsIntact(); seconds += GameClock().DeltaTime()) {
        swap.Pose(seconds / swapDuration, 1);
        co_await NextFrame();
    }
    if (!swap.IsIntact()) {
        // One chip has been taken away meanwhile: the swap is given up and a chip that is left
        // snaps onto its cell.
        swap.Settle();
        co_return;
    }
    swap.StampMovement();

    if (swap.combines) {
        // Colours and types are copied before the chips are hidden, so Mix needs nothing from the
        // chips themselves.
        const auto [targetId, subId] = swap.CombinationColors();
        const BombPair pair{a->chipType, b->chipType};
        swap.Pose(1, 0);
        swapping.Release();
        a->HideChip(true);
        b->HideChip(true);
        animating.Release();
        // The dragged chip's destination comes first. The cells have not exchanged their chips on
        // this path.
        BombMixEffect::Mix(pair.a, pair.b, swap.cellB->slotForChip, swap.cellA->slotForChip, targetId, subId,
                           swapDirection);
        game.Turns().TurnEnd();
        co_return;
    }

    a->swapDirection = b->swapDirection = SwapDiagonalType::None;
    swap.Exchange();
    swap.Settle();
    // With forceSwap set, the match test is not even made.
    if (forceSwap || swap.MakesMatch()) {
        ++game.swapEvent;
        game.firstChipGeneration = false;
        if (game.currentTurn == VSTurn::Player) {
            game.Turns().TurnEnd();
        }
        co_return;
    }

    SoundSFX::Play(SFXIndex::BlockMismatch);
    ++AppEventManager::m_TempBox().GameUnMatchedMoveBlockCount;
    // The cells are already exchanged, but Pose still measures from the old places, so counting
    // down to 0 brings both chips home. They bow to the other side this time.
    for (; seconds > 0 && swap.IsIntact(); seconds -= GameClock().DeltaTime()) {
        swap.Pose(seconds / swapDuration, -1);
        co_await NextFrame();
    }
    if (swap.IsIntact()) {
        swap.StampMovement();
        swap.Exchange();
    }
    swap.Settle();
    game.firstChipGeneration = false;
}

void AnimationAssistant::SwapTwoItemNow(Chip* a, Chip* b) {
    const auto isFree = [](const Chip* chip) { return chip && chip->Cell() && !chip->Cell()->GetBlock(); };
    if (a == b || !isFree(a) || !isFree(b)) {
        return;
    }

    ChipSwap swap(a, b);
    swap.StampMovement();
    swap.Exchange();
}

void AnimationAssistant::ShakeChip(Chip* chip) {
    constexpr float kDegrees = 10;
    constexpr float kLeanSeconds = 0.05f;
    constexpr float kSwingSeconds = 0.06f;
    constexpr int kSwings = 7;

    if (!chip) {
        return;
    }

    SceneObject* object = chip->Owner();
    Sequence(object)
        .Append(TweenRotate(object, -kDegrees, kLeanSeconds))
        .Append(TweenRotate(object, kDegrees, kSwingSeconds).SetLoops(kSwings, Loop::Yoyo))
        .Append(TweenRotate(object, 0, kLeanSeconds));
}

void AnimationAssistant::TeleportChip(Chip* chip, Slot* target) {
    if (chip && chip->Cell()) {
        // On the chip, so that it ends when the chip goes back to the pool.
        chip->StartRoutine(Teleport(chip, target));
    }
}

// The target is held as a Ref because it is looked at again only after the chip has shrunk,
// several frames later.
Routine AnimationAssistant::Teleport(Chip* chip, Ref<Slot> target) {
    constexpr float kScalePerSecond = 10;
    constexpr float kRegrowScale = 0.2f;
    constexpr int kLightningBends = 5;

    SceneObject* object = chip->Owner();
    Trail* trail = object->GetComponentInChildren<Trail>();
    // With a length of 0 the trail draws no streak across the board when the chip jumps; the old
    // length comes back afterwards.
    const float trailSeconds = trail ? std::exchange(trail->seconds, 0) : 0;
    // Not its present scale: it may still be growing from the last teleport.
    const float normalScale = Chip::baseScale.x;

    for (float scale = object->scale.x; scale > 0;) {
        scale -= kScalePerSecond * GameClock().DeltaTime();
        object->SetScale(scale);
        co_await NextFrame();
    }

    // Checked only now, since the target may have filled during the shrinking. If so, the chip
    // skips the move and regrows in its old cell.
    if (target && !target->GetChip() && chip->Cell()) {
        const Color color = IsChipColor(chip->id) ? Chip::colors[chip->id] : kWhite;
        // Must come before SetChip, because the lightning starts from the cell that the chip is
        // about to leave.
        Lightning* lightning =
            Lightning::CreateLightning(chip->Cell()->Owner(), target->Owner(), kLightningBends, color);
        if (lightning) {
            // Without an end it fades out.
            lightning->After(0, [lightning] { lightning->end = nullptr; });
        }
        target->SetChip(chip);
        object->SetLocalPosition(Vec2(0));
        co_await NextFrame();
    }

    if (trail) {
        trail->seconds = trailSeconds;
    }
    for (float scale = kRegrowScale; scale < normalScale;
         scale += kScalePerSecond * GameClock().DeltaTime()) {
        object->SetScale(scale);
        co_await NextFrame();
    }
    // The loop stops short of the full size, so the exact value is set here.
    object->SetScale(normalScale);
}

} // namespace plum
