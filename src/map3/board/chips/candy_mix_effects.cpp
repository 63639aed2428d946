/*
 * Rolls candies across the board after a swap, crushing cells on the way. The effect leaves its
 * cell at the start; from then on a separate picture moves, while the routine `Roll` keeps track
 * of the place in its own variables. A small candy goes from `AfterSwap` through `MakeAndRoll` and
 * `Rolling` to `Roll`, then to `AfterEffect`, where the subclasses add their ending. If it meets
 * another candy, it spawns a large one that rolls on. Both sizes list the cells they hold shut,
 * and `OnHide` opens them again.
 */
#include "map3/board/chips/candy_mix_effects.h"

#include "map3/board/blocks/waiting_blocks.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/cells/slot.h"
#include "map3/board/cells/slot_gravity.h"
#include "map3/board/chips/scoped_switches.h"
#include "map3/board/chips/special_chips.h"
#include "map3/board/level/map_data.h"
#include "map3/play/effects/board_effects.h"
#include "map3/play/effects/score.h"
#include "map3/play/effects/spawn_tables.h"

namespace plum {

namespace {

/// A cell behind a candy is refilled after this long, unless the candy rolls against its fall.
constexpr float kSlotDropLockSeconds = 0.2f;
constexpr float kCandyCrushSeconds = 0.6f;

/// Spawns the bomb or effect that ends a roll. It stands in the cell, but is not the cell's chip.
template <class Kind>
Kind* SpawnAfterRoll(SpawnStringBlockType type, Slot& cell) {
    Kind* made = SpawnStringBlock::GetSpawnBlockObject(type)->GetComponent<Kind>();
    // The cell keeps whatever chip it has, and `ParentRemove` will not take that chip away, since
    // it compares the cell's chip with itself.
    made->BorrowCell(cell);
    return made;
}

/// The cells that exist of the three by three around `middle`.
std::vector<Slot*> CellsUnderLargeCandy(const BoardManager& board, BoardPosition middle) {
    std::vector<Slot*> cells;
    for (int y = middle.y - 1; y <= middle.y + 1; ++y) {
        for (int x = middle.x - 1; x <= middle.x + 1; ++x) {
            // Places without a cell are skipped, so around a corner of the board at most four of
            // the nine remain.
            if (Slot* cell = board.GetSlot(x, y)) {
                cells.push_back(cell);
            }
        }
    }
    return cells;
}

/// The cells of that square that lie on one of its sides.
std::vector<Slot*> EdgeOfLargeCandy(const BoardManager& board, BoardPosition middle, Side side) {
    const BoardPosition edge = middle.Step(side);
    std::vector<Slot*> cells = CellsUnderLargeCandy(board, middle);
    // With the middle at (4,4) and a side towards larger x, the edge is (5,4). Its x differs, so
    // the cells with x = 5 stay: (5,3), (5,4) and (5,5). For a vertical side x is equal and y
    // decides. Only straight sides work here.
    std::erase_if(
        cells, [&](const Slot* cell) { return edge.x != middle.x ? cell->x != edge.x : cell->y != edge.y; });
    return cells;
}

} // namespace

REGISTER_COMPONENT(SmallCandyMixEffect);
REGISTER_COMPONENT(SmallCandyHVBombMixEffect);
REGISTER_COMPONENT(SmallCandySimpleBombMixEffect);
REGISTER_COMPONENT(SmallCandyRainbowBombMixEffect);
REGISTER_COMPONENT(LargeCandyMixEffect);

// What both sizes share

void RollingCandy::OnHide() {
    // The list is emptied as it is read, so the pooled object starts its next roll with none.
    // Doing this in `OnHide` also frees the cells when a roll is cut short.
    for (Slot* cell : std::exchange(listTrampledSlotGravity, {})) {
        if (cell) {
            cell->ResumeGravity();
        }
    }
    objRollingCandy = nullptr;
    BombMixEffect::OnHide();
}

void RollingCandy::Trample(Slot& cell) {
    cell.PauseGravity(0);
    listTrampledSlotGravity.emplace_back(&cell);
}

void RollingCandy::ShowRollingCandy(SpawnStringBlockType type, Vec2 place, Side side) {
    objRollingCandy = SpawnStringBlock::GetSpawnBlockObject(type);
    // The picture comes from a pool, and a tween left from an earlier use would pull it away from
    // its new place.
    KillTweens(objRollingCandy);
    objRollingCandy->position = Vec3(place, -1);
    objRollingCandy->rotation = BoardManager::TurnFromTopTo(side);
}

Routine RollingCandy::RollTo(BoardPosition to) {
    const Vec2 place = BoardManager::GetSlotLocalPosition(to.x, to.y);
    // Linear, so that the steps of successive cells join into one even motion. The wait lasts as
    // long as the tween, so the caller crushes the cell on arrival.
    TweenLocalMove(objRollingCandy, place, RollingMoveDelay).SetEase(Ease::Linear);
    co_await Seconds(RollingMoveDelay);
}

void RollingCandy::BreakRollingCandy(SpawnStringEffectType effect) {
    // The effect takes the picture's place, so it must be shown before the picture is removed.
    ShowEffect(effect, objRollingCandy->position, kCandyCrushSeconds);
    RemoveEffect(objRollingCandy);
    game->EventCounter();
}

void RollingCandy::EndRolling() {
    // Comes first, because hiding the effect resumes the trampled cells; `Reshading` then runs
    // with them open.
    ReturnToPool();
    SlotGravity::Reshading();
}

// The small candy

void SmallCandyMixEffect::AfterSwap(Slot& cell, Slot& from, Side swapDirection) {
    // Undoes the pauses from `Mix`, since `Rolling` sets its own for the start cell. The base
    // version is not called, so `from` gets no extra delay.
    cell.ResumeGravity();
    from.ResumeGravity();
    CreateMix(swapDirection);
}

void SmallCandyMixEffect::CreateMix(Side sideDirection) {
    StartRoutine(MakeAndRoll(sideDirection));
}

Routine SmallCandyMixEffect::MakeAndRoll(Side side) {
    {
        // The braces end this hold when the making is over, before the roll starts. Without a
        // making the wait is zero seconds.
        const ActivityHold dropLock = game->dropLocks.Hold();
        co_await Seconds(ShowMaking());
    }
    Rolling(side);
}

void SmallCandyMixEffect::Rolling(Side sideDirection) {
    Slot& start = *Cell();
    // A candy that rolls to the top keeps its start cell shut until the roll ends. Otherwise the
    // cell opens after 0.2 seconds, as long as the candy needs to reach the next cell.
    if (sideDirection == Side::Top) {
        Trample(start);
    } else {
        start.PauseGravity(kSlotDropLockSeconds);
    }

    IsPaintedJelly = false;
    if (!start.GetBlock() && !game->IsComputersTurn()) {
        Crush(start);
    }
    // Replaces whatever `Crush` has set, so the roll begins with the jelly that the start cell has
    // after its crush.
    IsPaintedJelly = start.IsPaintedJelly;

    // `Cell()` is null from here on, so the lines below use `start`.
    ParentRemove();
    ShowRollingCandy(SpawnStringBlockType::SmallCandyRolling, PlaceOf(start.Owner()), sideDirection);
    AfterRollingObjectCreate();
    SoundSFX::PlayCap(SFXIndex::CandyBombStart);
    StartRoutine(Roll(&start, sideDirection));
}

void SmallCandyMixEffect::Crush(Slot& cell) {
    // The flag is only turned on here, so the candy paints every cell it crushes from the first
    // jellied one onwards.
    IsPaintedJelly = IsPaintedJelly || cell.IsPaintedJelly;
    board->SlotCrush(
        cell.x, cell.y,
        {.scoreType = ScoreType::ChipCrushByItemBlock, .fromCrushId = id, .doPaintJelly = IsPaintedJelly});
}

Routine SmallCandyMixEffect::Roll(Ref<Slot> cell, Side side) {
    ActivityHold rolling = game->rolling.Hold();
    const ScopedSoundLoop rumble(SFXIndex::CandyBombRollingLoop);
    co_await NextFrame();

    while (true) {
        const Ref<Slot> next = board->GetNearSlot(cell->x, cell->y, side);
        // In a row with cells 0 to 4, a candy that starts at 2 and rolls to the right crushes 3
        // and 4, then finds no neighbour and stops with `cell` at 4. A diagonal side stops it
        // before the first step.
        if (!next || !next->canBeCrush || Utils::IsDiagonalSide(side)) {
            SoundSFX::PlayCap(SFXIndex::CandyBombRemove);
            break;
        }
        // A candy under a block does not join in; its cell is handled like any other.
        if (auto* candy = dynamic_cast<CandyChip*>(next->GetChip()); candy && !next->GetBlock()) {
            candy->CrushCandyChip();
            ShakeBoard(3, 0.2f);
            co_await NextFrame();
            // The large candy starts from the cell this one has reached, not from that of the
            // candy it met. Both cells are passed on, and its `Roll` resumes their gravity.
            SpawnAfterRoll<LargeCandyMixEffect>(SpawnStringBlockType::LargeCandyMixEffect, *cell)
                ->Rolling(side, cell, next);
            break;
        }

        // Moved on before the pocket is checked, so that the ending plays in the pocket's cell.
        // The candy neither rolls its picture there nor crushes that cell.
        cell = next;
        if (auto* pocket = dynamic_cast<Pocket*>(cell->GetBlock())) {
            pocket->GoalIn(side);
            break;
        }

        co_await RollTo(cell->Position());
        Crush(*cell);
        // Rolling towards the side the cell fills from, the candy would meet the falling chips, so
        // the cell stays shut until the roll ends.
        if (side == cell->GetSideSlotHead()) {
            Trample(*cell);
        } else {
            cell->PauseGravity(kSlotDropLockSeconds);
        }
    }

    // Released by hand, because the hold would otherwise last through `AfterEffect`, which may
    // wait for a whole bomb or rainbow.
    rolling.Release();
    BreakRollingCandy(SpawnStringEffectType::CandyCrush);
    // The effect goes back to the pool only after this, so the trampled cells stay shut while an
    // awaited ending plays. If the candy never moved, `cell` is still its start.
    co_await AfterEffect(cell);
    EndRolling();
}

Routine SmallCandyMixEffect::AfterEffect(Ref<Slot> /*lastCell*/) {
    co_return;
}

// The small candy with a special chip

float SmallCandyHVBombMixEffect::ShowMaking() {
    constexpr float kSeconds = 0.5f;
    ShowEffect(NthOf(SpawnStringEffectType::SmallCandyHVMixMakeRed, id), PlaceOf(Owner()), kSeconds);
    // The same time as the picture's, so the roll begins as the making ends.
    return kSeconds;
}

void SmallCandyHVBombMixEffect::AfterRollingObjectCreate() {
    AttachEffect(NthOf(SpawnStringEffectType::SmallCandyHVMixLineRed, id), objRollingCandy);
}

Routine SmallCandyHVBombMixEffect::AfterEffect(Ref<Slot> lastCell) {
    auto* cross = SpawnAfterRoll<BombMixEffect>(SpawnStringBlockType::CandyAfterMixEffectHVBomb, *lastCell);
    cross->id = id;
    // Not awaited: the candy goes back to the pool while the cross plays on, and the cross pauses
    // its own cell.
    cross->StartMixEffect();
    co_return;
}

float SmallCandySimpleBombMixEffect::ShowMaking() {
    constexpr float kSeconds = 1;
    ShowEffect(NthOf(SpawnStringEffectType::SmallCandyBombMixMakeRed, id), PlaceOf(Owner()), kSeconds);
    return kSeconds;
}

void SmallCandySimpleBombMixEffect::AfterRollingObjectCreate() {
    AttachEffect(NthOf(SpawnStringEffectType::SmallCandyBombMixLineRed, id), objRollingCandy);
}

Routine SmallCandySimpleBombMixEffect::AfterEffect(Ref<Slot> lastCell) {
    auto* bomb = SpawnAfterRoll<SimpleBomb>(SpawnStringBlockType::CandyAfterMixEffectBomb, *lastCell);
    bomb->id = id;
    // Called directly instead of through `DestroyChip`, so a block in the cell does not take the
    // hit in the bomb's place.
    co_await bomb->DestroyChipFunction();
}

void SmallCandyRainbowBombMixEffect::AfterRollingObjectCreate() {
    AttachEffect(SpawnStringEffectType::RainbowIdleAnimation, objRollingCandy);
}

Routine SmallCandyRainbowBombMixEffect::AfterEffect(Ref<Slot> lastCell) {
    const Ref<BombMixEffect> rainbow =
        SpawnAfterRoll<BombMixEffect>(SpawnStringBlockType::RainbowChipMixEffect, *lastCell);
    // Its `targetId` stays at the -1 from `OnShow`, which stands for the most frequent colour.
    rainbow->StartMixEffect();
    // The rainbow may be gone before the next look, so the reference is tested before its flag.
    while (rainbow && rainbow->destroingLock) {
        co_await NextFrame();
    }
}

// The large candy

void LargeCandyMixEffect::AfterSwap(Slot& cell, Slot& from, Side swapDirection) {
    Rolling(swapDirection, &cell, &from);
}

void LargeCandyMixEffect::Rolling(Side sideDirection, Slot* holdingSlotA, Slot* holdingSlotB) {
    // Place and jelly are read before `ParentRemove`, after which the effect has no cell to ask.
    const BoardPosition start = Cell()->Position();
    IsPaintedJelly = Cell()->IsPaintedJelly;
    ParentRemove();
    SoundSFX::PlayCap(SFXIndex::CandyBombStart);
    StartRoutine(Roll(start, sideDirection, holdingSlotA, holdingSlotB));
}

Routine LargeCandyMixEffect::Roll(BoardPosition middle, Side side, Ref<Slot> holdingSlotA,
                                  Ref<Slot> holdingSlotB) {
    constexpr float kSwellSeconds = 0.3f;
    constexpr float kMakeSeconds = 0.5f;

    const ActivityHold rolling = game->rolling.Hold();
    const ScopedSoundLoop rumble(SFXIndex::CandyBombCandyBombMixRollingLoop);
    ShowEffect(SpawnStringBlockType::LargeCandyMake, PlaceOf(Owner()), kMakeSeconds);
    co_await Seconds(kSwellSeconds);

    // The two cells held since the swap, or since the meeting of two candies, are let go and then
    // trampled with the rest of the square, so that `OnHide` opens them with the others.
    holdingSlotA->ResumeGravity();
    holdingSlotB->ResumeGravity();
    co_await NextFrame();
    CrushAndTrample(CellsUnderLargeCandy(*board, middle));
    co_await Seconds(kMakeSeconds - kSwellSeconds);

    ShowRollingCandy(SpawnStringBlockType::LargeCandyRolling, PlaceOf(Owner()), side);
    const bool startsOverTheEdge = !IsOnGrid(middle.Step(side));
    // On columns 0 to 8, from a middle at 4 towards 8, the loop runs for 4, 5 and 6 and leaves the
    // middle at 7. In the first pass the picture rolls to 5, column 6 is crushed and column 3, now
    // behind the candy, may refill.
    for (; IsOnGrid(middle.Step(side, 2)); middle = middle.Step(side)) {
        ShakeBoard(0.1f, RollingMoveDelay);
        co_await RollTo(middle.Step(side));

        CrushAndTrample(EdgeOfLargeCandy(*board, middle.Step(side), side));
        for (Slot* behind : EdgeOfLargeCandy(*board, middle, Utils::MirrorSide(side))) {
            behind->ResumeGravity();
        }
    }
    co_await NextFrame();

    // The last square is crushed once more where the candy breaks. A candy whose middle began on
    // the board's edge never moved, and the crush during its making is enough.
    if (!startsOverTheEdge) {
        CrushAndTrample(CellsUnderLargeCandy(*board, middle));
    }
    BreakRollingCandy(SpawnStringEffectType::LargeCandyCrush);
    SoundSFX::PlayCap(SFXIndex::CandyBombCandyBombMixRollingEnd);
    EndRolling();
}

void LargeCandyMixEffect::CrushAndTrample(const std::vector<Slot*>& cells) {
    // Worked out for the whole group before the first crush, so one jellied cell makes all of them
    // paint, including those earlier in the list.
    IsPaintedJelly = IsPaintedJelly || std::ranges::any_of(cells, &Slot::IsPaintedJelly);
    for (Slot* cell : cells) {
        board->SlotCrush(cell->x, cell->y,
                         {.scoreType = ScoreType::Match3, .fromCrushId = id, .doPaintJelly = IsPaintedJelly});
        Trample(*cell);
    }
}

} // namespace plum
