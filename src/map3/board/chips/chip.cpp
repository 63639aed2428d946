/*
 * Carries a chip from the pool into a cell, through falling, landing and matching, to its crush
 * and back to the pool. Its position is relative to its cell, so the distance to zero is the way
 * left to fall; `OnUpdate` shortens it through `Fall` and `StepTowardsCell` until `Land`. Holds on
 * the game's `gravity` and `matching` mark the board as busy, and `OnHide` drops them in every
 * case. A crush runs from `DestroyChip` through `TakeCrush` to `DestroyChipFunction`, which the
 * kinds of chip fill in.
 */
#include "map3/board/chips/chip.h"

#include "boards/piece_sprite.h"
#include "core/sound/sound_sfx.h"
#include "engine/base/event.h"
#include "engine/base/lists.h"
#include "engine/graphics/clipping.h"
#include "engine/scene/prefab_pool.h"
#include "map3/board/blocks/block_interface.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/cells/slot.h"
#include "map3/board/cells/slot_gravity.h"
#include "map3/board/input/animation_assistant.h"
#include "map3/play/effects/board_effects.h"
#include "map3/play/effects/map_pools.h"
#include "map3/play/goals/map_goals.h"
#include "map3/play/loop/game_main.h"

namespace plum {

namespace {

/// A chip that is nearer to its cell than this slips into place without counting as falling.
constexpr float kLeastFallDistance = 0.1f;
constexpr float kFallStartSpeed = 2;
/// A combining chip is removed just before it arrives.
constexpr float kCombineHideSeconds = 0.175f;
constexpr float kClickSeconds = 0.5f;

} // namespace

// Life in the pool

void Chip::OnLoaded() {
    // Some chips have no picture or clip, so both pointers are tested before use.
    face = Owner()->GetComponentInChildren<PieceSprite>();
    entranceClip = Owner()->GetComponent<ClipRect>();
}

void Chip::OnShow() {
    CrushAction = nullptr;
    movementID = 0;
    velocity = 1;
    move = true;
    canMove = true;
    destroying = false;
    isCollected = false;
    isCandyMix = false;
    isCombineBomb = false;
    isLockOnCrowMove = false;
    isPlayingClickAnimation = false;
    targetAttakMagicCrow = nullptr;
    impulse = Vec3(0);

    // A fresh chip counts as falling until `Land` releases this, even if it already lies at rest.
    // A chip whose `canMove` is turned off never gets to `Land`, and keeps the hold until it is
    // hidden.
    if (game) {
        fallingHold = game->gravity.Hold();
    }
    if (face) {
        face->Calm();
    }
    ShowPictures(true);
}

void Chip::OnHide() {
    // When the scene or the board ends, the chip is hidden together with its parents.
    if (!Owner()->IsActiveSelf() && !Owner()->IsDoomed()) {
        // The action is cleared before it runs, so it cannot run twice. It and `OnReturn` come
        // before `ParentRemove`, while the chip still knows its cell.
        Invoke(std::exchange(CrushAction, nullptr));
        OnReturn();
        ParentRemove();
    }

    matchingHold.Release();
    fallingHold.Release();
    makeEffect = nullptr;
    KillTweens(Owner());
    if (entranceClip) {
        entranceClip->SetEnabled(false);
    }
}

void Chip::ReturnToPool() {
    MapPools::Blocks().Restore(Owner());
}

// Its cell

Slot* Chip::Cell() const {
    return parentSlot ? parentSlot->slot : nullptr;
}

void Chip::ParentRemove() {
    // The cell may hold another chip by now, or this one may only have borrowed it. Then the cell
    // keeps its chip.
    if (Slot* cell = Cell(); cell && cell->GetChip() == this) {
        cell->SetChip(nullptr);
    }
    parentSlot = nullptr;
}

void Chip::BorrowCell(Slot& cell) {
    parentSlot = cell.slotForChip;
    isCandyMix = true;
    canMove = false;
    Owner()->SetParent(cell.Owner(), false);
    Owner()->position = Vec3(0);
}

void Chip::Swap(Side side) {
    if (const Slot* neighbour = Cell() ? Cell()->Near(side) : nullptr) {
        AnimationAssistant::Main()->SwapTwoItem(this, neighbour->GetChip(), side);
    }
}

// Matching

bool Chip::IsMatchable() const {
    if (id < 0 || destroying || isCombineBomb || !canMove || !game) {
        return false;
    }
    // When nothing falls, the chip can match at once. Otherwise it must itself have landed, which
    // the checks below test.
    if (game->gravity.IsIdle()) {
        return true;
    }

    const Slot* cell = Cell();
    if (!cell || move || !IsAtRest() || velocity != 0) {
        return false;
    }
    // Beside a gap it may still fall.
    return std::ranges::none_of(Utils::straightSides, [cell](Side side) {
        const Slot* neighbour = cell->Near(side);
        return neighbour && neighbour->gravity && !neighbour->GetShadow() && !neighbour->GetChip();
    });
}

int Chip::GetPotential(int power) {
    // Powers 0 to 3 give 1, 7, 12 and 5; any other power gives 0.
    constexpr std::array kPotentials{1, 7, 12, 5};
    return HasIndex(kPotentials, power) ? kPotentials[power] : 0;
}

void Chip::SetMatching(bool on) {
    // The new hold is taken before the old one is dropped, so a repeated call leaves no idle
    // moment between them.
    matchingHold = on ? game->matching.Hold() : ActivityHold();
}

// Falling

void Chip::OnUpdate() {
    if (move || !IsAtRest()) {
        Fall();
    }
    if (isMuteki) {
        CountMutekiTime();
    }
}

void Chip::Fall() {
    if (destroying || isCombineBomb || !canMove || !parentSlot || !game) {
        return;
    }
    // While the game forbids falling, the chip keeps its speed and its hold and goes on from there
    // later.
    if (!(game->isPlaying || game->isGameResult) || game->doingStartCameraTween || !game->CanIGravity()) {
        return;
    }

    // A landed chip that finds itself away from its cell starts to fall anew. A smaller offset is
    // closed by the steps below without a hold, a squash or a sound.
    if (!move && glm::length(Vec2(Owner()->position)) > kLeastFallDistance) {
        move = true;
        velocity = kFallStartSpeed;
        Owner()->scale = dropScale;
        fallingHold = game->gravity.Hold();
    }
    if (!IsAtRest()) {
        StepTowardsCell();
    }
    // Tested again, because the step above may have brought the chip home in this very frame.
    if (IsAtRest()) {
        Land();
    }
}

void Chip::StepTowardsCell() {
    const float frameTime = GameClock().DeltaTime();
    velocity = std::min(velocity + acceleration * frameTime, velocityLimit);
    const float step = velocity * frameTime;

    const Vec2 lastPosition = Owner()->position;
    // A coordinate closer than one step snaps to zero, so the chip cannot overshoot. With a step
    // of 0.3, a height of 0.2 becomes 0, while 1.0 stays and is lowered to 0.7 at the end.
    Vec2 position(std::abs(lastPosition.x) < step ? 0 : lastPosition.x,
                  std::abs(lastPosition.y) < step ? 0 : lastPosition.y);

    if (position == Vec2(0)) {
        if (entranceClip) {
            entranceClip->SetEnabled(false);
        }
        // The cell may hand the chip on. Then it falls through without losing any of its way.
        Owner()->SetLocalPosition(position);
        if (SlotGravity* gravity = Cell()->slotGravity; gravity->IsEnabled()) {
            gravity->GravityReaction();
        }
        if (IsAtRest()) {
            return;
        }
        // Say the step is 0.3, 0.2 was left, and the chip is handed to a cell that lies 1 further
        // on. It is then 1 away; adding the 0.2 gives 1.2, and the step below makes it 0.9, so it
        // has moved exactly 0.3.
        position = Vec2(Owner()->position) + lastPosition;
    }
    // Only the signs count, so a chip that is off on both axes moves at 45 degrees until the
    // shorter one is used up, then straight.
    Owner()->SetLocalPosition(position - glm::normalize(glm::sign(position)) * step);
}

void Chip::Land() {
    // The speed goes to zero even for a chip that only slipped into place, because `IsMatchable`
    // asks for that while others fall.
    const float speed = std::exchange(velocity, 0);
    if (!std::exchange(move, false)) {
        return;
    }

    Owner()->scale = baseScale;
    fallingHold.Release();
    if (face) {
        const Side down = SideOf(Cell()->dropDirection);
        // A landing at half the speed limit squashes by 0.125.
        const float strength = Lerp(0.05f, 0.2f, speed / velocityLimit);
        face->Squash(strength, BoardManager::OffsetTowards(down, 1));
        SoundSFX::PlayCap(SFXIndex::BlockDrop);
    }
}

void Chip::ClipAtEntrance(Side from) {
    const Slot* cell = Cell();
    if (!entranceClip || !cell) {
        return;
    }

    // A large square whose edge lies on the edge of the cell.
    constexpr float kHalfWidth = 10 * BoardManager::slotoffset;
    // With a cell of width 1 the square is 20 wide and its middle lies 9.5 behind the cell's, so
    // it ends 0.5 towards `from`, on the cell's edge. What is still outside that edge stays
    // hidden.
    const Vec2 middle = BoardManager::OffsetTowards(from, BoardManager::slotoffset / 2 - kHalfWidth);
    // Taken from the cell in world space, so the area stays put while the chip moves in.
    // `StepTowardsCell` switches it off on arrival.
    entranceClip->fixedArea =
        cell->Owner()->LocalToWorld().BoundsOf(Rect::Around(middle, Vec2(2 * kHalfWidth)));
    entranceClip->SetEnabled(true);
}

// Crushes

void Chip::SetMutekiTime(float seconds) {
    isMuteki = true;
    mutekiSetTime = seconds;
    mutekiDurationTime = 0;
}

void Chip::CountMutekiTime() {
    // Time counts only while the game cannot match. As soon as it can, the flag ends, even with
    // seconds left.
    if (mutekiDurationTime < mutekiSetTime && !game->CanIMatch()) {
        mutekiDurationTime += GameClock().DeltaTime();
    } else {
        isMuteki = false;
    }
}

void Chip::DestroyChip(int fromCrushId, Side crushDir, bool ignoreBlockCrush) {
    const Slot* cell = Cell();
    if (!destroyable || destroying || !cell) {
        return;
    }

    // A block takes the hit in the chip's place, unless it is already being destroyed or the
    // caller asks to pass it by.
    if (BlockInterface* block = cell->GetBlock(); block && !block->destroying && !ignoreBlockCrush) {
        block->BlockCrush(fromCrushId, -1);
        return;
    }
    TakeCrush(fromCrushId, crushDir);
}

void Chip::TakeCrush(int /*fromCrushId*/, Side /*crushDir*/) {
    // Set first, so that further hits stop in `DestroyChip`, and the chip no longer falls or
    // matches.
    destroying = true;
    CommonCrush(true);
    swapDirection = SwapDiagonalType::None;
    StartRoutine(DestroyChipFunction());
    SoundSFX::PlayCap(SFXIndex::BlockRemove);
}

Routine Chip::DestroyChipFunction() {
    // The plain chip does nothing here. A kind that overrides this must also see to its return to
    // the pool, because `HideChip` ignores a chip that is already `destroying`.
    co_return;
}

void Chip::CommonCrush(bool enableCollect) {
    MapGoals& goals = game->Goals();
    // Chips without a colour, with an `id` below zero, never count towards a goal.
    if (enableCollect && id >= 0 && goals.IdNeedCollected(id)) {
        goals.DecreaseCollectCandy(Owner()->WorldPosition(), id, collectDelayTime);
        isCollected = true;
    }
}

void Chip::HideChip(bool enableCollect) {
    if (std::exchange(destroying, true)) {
        return;
    }
    CommonCrush(enableCollect);
    ReturnToPool();
}

void Chip::CombineBomb(int toX, int toY) {
    // Set before the tween, because `Fall` would otherwise pull the chip back to its cell while it
    // moves to the bomb.
    isCombineBomb = true;
    TweenMove(Owner(), board->GetSlotPosition(toX, toY), combineBombDuration);
    // The cell is free at once, while the chip is still on its way.
    ParentRemove();
    After(kCombineHideSeconds, [this] { HideChip(true); });
}

// Looks

void Chip::ShowPictures(bool on) {
    RemoveEffect(makeEffect);
    if (face) {
        face->Owner()->SetActive(on);
    }
}

Vec2 Chip::PlaceOfBurst() const {
    // A chip that is still coming in lies partly outside its cell, so the burst is placed at the
    // cell instead.
    const bool isEntering = entranceClip && entranceClip->IsEnabled() && Cell();
    return PlaceOf(isEntering ? Cell()->Owner() : Owner());
}

void Chip::ShowCreateEffect() {
    Owner()->scale = baseScale;
}

Routine Chip::PlayMakeEffect(SpawnStringBlockType effect, float stillSeconds, float effectSeconds) {
    Owner()->scale = baseScale;
    ShowPictures(false);
    makeEffect = AttachEffect(effect, Owner());

    if (stillSeconds > 0) {
        canMove = false;
        co_await Seconds(stillSeconds);
        // A chip crushed during the wait must stay still, and for the same reason its pictures
        // stay off below.
        canMove = !destroying;
    }
    // `effectSeconds` includes the still time: with 0.2 still out of 0.5, the chip may move for
    // the last 0.3 while the effect plays on. It must not be the shorter of the two.
    co_await Seconds(effectSeconds - stillSeconds);
    ShowPictures(!destroying);
}

void Chip::OnClick() {
    if (!face || isPlayingClickAnimation || GameMain::IsPopupShowing()) {
        return;
    }

    face->Squash(0.16f);
    isPlayingClickAnimation = true;
    After(kClickSeconds, [this] { isPlayingClickAnimation = false; });
    SoundSFX::Play(SFXIndex::ClickBlock);

    // The event ends a hint, and is no reason to look for a shuffle.
    game->EventCounter();
    ++game->shuffleOrder;
}

void Chip::LookAtMe(int eventCount) {
    if (!hint.IsActive()) {
        StartRoutine(WiggleAsHint(eventCount));
    }
}

Routine Chip::WiggleAsHint(int eventCount) {
    SceneObject* object = Owner();
    const Vec2 scale = object->scale;
    // Takes 2.4 seconds in all. The eight swings are an even number, so they end at -15 degrees,
    // where they began, and the turn back to 0 follows without a jump.
    hint = Sequence(object)
               .Append(TweenScale(object, 1.3f, 0.3f))
               .Append(TweenRotate(object, -15, 0.1f))
               .Append(TweenRotate(object, 15, 0.2f).SetEase(Ease::InOutSine).SetLoops(8, Loop::Yoyo))
               .Append(TweenRotate(object, 0, 0.1f))
               .Append(TweenScale(object, scale, 0.3f));

    // Any new board event ends the hint early. Size and angle are then put back by hand, as the
    // stopped tweens leave them midway.
    while (hint.IsActive() && game->eventCount == eventCount) {
        co_await NextFrame();
    }
    hint.Kill();
    object->scale = scale;
    object->rotation = 0;
}

} // namespace plum
