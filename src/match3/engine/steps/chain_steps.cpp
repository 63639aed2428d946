/*
 * Each step here runs once in the chain after a move: its start method changes the board at once
 * and launches animations, and the step passes control on when the shared count `running` is back
 * at zero. Animated cells are flagged for a match check as their animation ends, so the matching
 * step can pick up what the chain has changed. Counters such as the ice cream and bear intervals
 * live across moves and are reset when a level starts. The first step can cut the whole chain
 * short, and the last goes straight to `Mission` when no bear is due.
 */
#include "match3/engine/steps/chain_steps.h"

#include "engine/base/lists.h"
#include "engine/base/random.h"
#include "match3/engine/mission_manager.h"
#include "match3/pieces/effects/effect_manager.h"
#include "match3/pieces/items/item_kinds.h"
#include "match3/pieces/tiles/belt.h"
#include "match3/pieces/tiles/panel_kinds.h"

#include <algorithm>

namespace plum {

namespace {

constexpr float kGrowSeconds = 0.5f;

// Accepts null, so neighbours beyond the edge of the board can be passed in unchecked.
bool CanTakeIceCream(const Board* cell) {
    return cell && cell->IsNowItemBrust() && cell->Holds(ItemType::Normal) && cell->IsPanelDestory() &&
           !cell->m_IsConveyerBeltBoard;
}

Routine ChangeChameleon(ChameleonItem* chameleon) {
    constexpr int kSkippedFrames = 1;
    constexpr float kPause = 0.05f;

    chameleon->Animation_Change(kSkippedFrames);
    co_await Seconds(chameleon->GetAnimTime(kSkippedFrames) + kPause);
    // The colour changes only after the animation and a 0.05 s pause; an animation of 0.4 s puts
    // the change at 0.45 s.
    chameleon->SetColorRandomOther();
    co_await Seconds(kPause);
}

Routine SpinIntoOtherColor(Board* cell) {
    constexpr float kHalf = 0.3f;
    MagicColorPanel* floor = cell->GetPanel<MagicColorPanel>();
    Item* item = cell->Piece();
    SceneObject* piece = item->Owner();

    floor->SetRotate(true);
    cell->Level().effects->MagicColorEffect(cell->GetBoardPos());
    TweenScale(piece, 0, kHalf);
    // Only the rotation is awaited. The shrinking started just before takes the same 0.3 s, so the
    // piece has no size left when its colour changes.
    co_await TweenRotate(piece, -360, kHalf).SetEase(Ease::Linear).Finished();

    // The piece may have left the cell during the wait. The pointers are compared before `item` is
    // used again, and on a mismatch the second half is skipped while the floor still stops
    // turning.
    if (cell->Piece() == item) {
        PlayLevelSound(LevelClip::MagicFloor);
        item->SetColorRandomOther();
        TweenScale(piece, 1, kHalf);
        co_await TweenRotate(piece, 0, kHalf).SetEase(Ease::Linear).Finished();
    }
    floor->SetRotate(false);
}

// Wraps a tween as a routine, the form that `Animate` accepts.
Routine Finish(Tween tween) {
    co_await tween.Finished();
}

// Without a bear mission the goal never counts as met, so bears keep jumping and spawning.
bool IsBearGoalMet(const MissionManager& missions) {
    return missions.CSD->isBearMission && missions.GetMissionLeftCnt(MissionKind::Bear) <= 0;
}

void ReleaseBear(Board* cell) {
    // Read first, because `GenItem` below puts a plain piece of this colour in the bear's place.
    const ColorType color = cell->Piece()->m_Color;
    cell->Level().effects->NormalEffect(cell->Piece());
    cell->Level().effects->PounderEffect(cell->GetBoardPos(), color);
    cell->GenItem(ItemType::Normal, color)->Wobble();
    PlayLevelSound(LevelClip::BearEscape);
}

/// A random bear start. One with a special piece on it is taken only when it is the last to be drawn.
Board* DrawBearStart() {
    // A copy, so that shuffling leaves the shared list in its order.
    std::vector<Panel*> starts = Board::Lists().m_ListBearStartPanel;
    RulesRandom().Shuffle(starts);

    for (const Panel* start : starts) {
        Board* cell = start->m_Board;
        if (!cell->Piece() || cell->Holds(ItemType::JellyBear)) {
            continue;
        }

        const ItemType type = cell->Piece()->m_ItemType;
        // A time bomb at 0 is never replaced, not even as the last start, so a new bear cannot
        // wipe out a loss.
        const bool goesOff = type == ItemType::TimeBomb && cell->Piece()->m_Value == 0;
        // Relies on the order of the enumerators: everything from `Line_X` to `Rainbow` counts as
        // special.
        const bool isPrecious = type >= ItemType::Line_X && type <= ItemType::Rainbow;
        // The first fitting start wins. With a rainbow drawn before a plain piece, the rainbow is
        // passed over and the plain cell is returned; a rainbow drawn last is taken if nothing
        // before it fitted.
        if (!goesOff && (!isPrecious || start == starts.back())) {
            return cell;
        }
    }
    return nullptr;
}

} // namespace

void ChainStep::Step_Process() {
    if (running <= 0) {
        HandOver();
    }
}

void ChainStep::HandOver() {
    // Adds one to the current step type, so the enumerators must stand in running order. Call it
    // only while this step is still current, or it skips a step.
    MatchMgr.SetStep(static_cast<StepType>(static_cast<int>(MatchMgr.m_StepType) + 1));
}

void ChainStep::Animate(Board* cell, Routine animation) {
    MatchMgr.StartRoutine(Await(cell, std::move(animation)));
}

Routine ChainStep::Await(Board* cell, Routine animation) {
    // Counted before the first wait, since a step may call `Step_Process` directly after starting
    // its animations.
    ++running;
    co_await animation;
    cell->RequestMatchCheck();
    --running;
}

void TimeBombStep::Step_Play() {
    // `Mission` is already current when this returns true, so going on to `HandOver` would step
    // past it.
    if (SpecialItmeStep_Before()) {
        return;
    }

    // Only the first bomb in board order is noted. The chain continues either way, and the loss
    // itself is judged later.
    const auto runOut = std::ranges::find_if(MatchMgr.m_ListBoard, [](const Board* cell) {
        return cell->Holds(ItemType::TimeBomb) && cell->Piece()->m_Value <= 0;
    });
    if (runOut != MatchMgr.m_ListBoard.end()) {
        MissionMgr.TimeBombOver = (*runOut)->Piece();
        MissionMgr.IsTimeBombOver = true;
    }
    HandOver();
}

void IceCreamStep::Step_Init() {
    IceCream_Interval = IceCreamCreator_Interval = 0;
    Pieces().m_IceCreamBrust = false;
}

void IceCreamStep::Step_Play() {
    if (IsSpreadDue()) {
        Spread();
    }
    HandOver();
}

bool IceCreamStep::IsSpreadDue() {
    const LiveCounts& live = Pieces().live;
    if (live.iceCreams == 0 && live.iceCreamCreators == 0) {
        return false;
    }

    // Reading the hit also clears it, so one hit holds back the spread for one move only.
    const bool wasHit = std::exchange(Pieces().m_IceCreamBrust, false);
    IceCream_Interval += live.iceCreams > 0;
    IceCreamCreator_Interval += live.iceCreamCreators > 0;
    // Either counter alone can trigger the spread. With an interval of 3, the counter goes 1, 2, 3
    // and the third move without a hit is due. A hit sets both counters back to 0, even on a move
    // that was due.
    const bool isDue = IceCream_Interval >= MatchMgr.m_CSD->IceCream_Interval ||
                       IceCreamCreator_Interval >= MatchMgr.m_CSD->IceCreamCreator_Interval;
    if (wasHit || isDue) {
        IceCream_Interval = IceCreamCreator_Interval = 0;
    }
    return isDue && !wasHit;
}

void IceCreamStep::Spread() {
    // One entry per pair of source and neighbour, so a cell beside two ice creams is listed twice
    // and is drawn more readily.
    std::vector<std::pair<Panel*, Board*>> choices;
    for (const Board* cell : MatchMgr.m_ListBoard) {
        for (Panel* panel : cell->Tiles()) {
            const bool isSource = panel->m_PanelType == PanelType::IceCream_Block ||
                                  panel->m_PanelType == PanelType::IceCream_Creator;
            for (Board* beside : cell->Sides()) {
                if (isSource && !cell->IsPanelCage() && CanTakeIceCream(beside)) {
                    choices.emplace_back(panel, beside);
                }
            }
        }
    }
    if (choices.empty()) {
        return;
    }

    const auto [source, cell] = RulesRandom().Pick(choices);
    // Ice cream passes on its own strength, while a creator always makes strength 1. A lower value
    // is logged, but the spread still goes ahead.
    int strength = source->Defence;
    if (source->m_PanelType == PanelType::IceCream_Creator) {
        static_cast<IceCreamCreatorPanel*>(source)->CreateAnimation();
        strength = 1;
    } else if (strength < 1) {
        LogError("The ice cream at {},{} spreads without any strength", source->m_Board->X,
                 source->m_Board->Y);
    }

    cell->ItemDestroy();
    const Panel* grown = cell->GenPanel(PanelType::IceCream_Block, strength);
    TweenScale(grown->Owner(), 1, kGrowSeconds).From(0.25f).SetEase(Ease::OutBack);
    // Counts the strength rather than the cell: growth of strength 2 adds 2.
    MissionMgr.MissionPlusCount(MissionType::IceCream, MissionKind::IceCream, strength);
    PlayLevelSound(LevelClip::Spread);
}

void ConveyerBeltStep::Step_Play() {
    const std::vector<ConveyerBeltPanel*>& belts = Board::Lists().m_ListConveyerBeltPanel;
    if (belts.empty()) {
        HandOver();
        return;
    }

    // All belts are prepared before the first one moves.
    std::ranges::for_each(belts, &ConveyerBeltPanel::ConveyerBeltInItSetting);
    // Set to the full number up front, so a belt that reports its end at once is subtracted
    // correctly.
    running = static_cast<int>(belts.size());
    for (ConveyerBeltPanel* belt : belts) {
        belt->ConveyerBeltMove([this] { --running; });
    }
}

void ConveyerBeltStep::Step_Process() {
    if (running <= 0) {
        // Belts are stopped together, after the last one has finished moving.
        std::ranges::for_each(Board::Lists().m_ListConveyerBeltPanel, &ConveyerBeltPanel::ConveyerBeltStop);
        HandOver();
    }
}

void ChameleonStep::Step_Play() {
    for (Board* cell : MatchMgr.m_ListBoard) {
        if (cell->Holds(ItemType::Chameleon)) {
            Animate(cell, ChangeChameleon(static_cast<ChameleonItem*>(cell->Piece())));
        }
    }
    // With no chameleon on the board `running` is 0, and this hands over at once instead of a
    // frame later.
    Step_Process();
}

void MagicColorStep::Step_Play() {
    for (Board* cell : Board::Lists().m_ListMagicColorBoard) {
        if (cell->Piece() && cell->Piece()->m_Color != ColorType::None) {
            Animate(cell, SpinIntoOtherColor(cell));
        }
    }
    Step_Process();
}

void BearJumpStep::Step_Play() {
    if (Pieces().live.jellyBears == 0) {
        // Nothing is running, so the next `Step_Process` hands over.
        return;
    }

    const bool isGoalMet = IsBearGoalMet(MissionMgr);
    // A bear that jumps into a cell later in the list is met again in the same loop. This list
    // keeps it to one jump per move.
    std::vector<const Item*> jumped;
    for (Board* cell : MatchMgr.m_ListBoard) {
        if (!cell->Holds(ItemType::JellyBear)) {
            continue;
        }
        if (isGoalMet) {
            ReleaseBear(cell);
            continue;
        }
        if (!cell->IsPanelItemDrop() || Contains(jumped, cell->Piece())) {
            continue;
        }

        Board* above = cell->GetDropBoard();
        // No cell above, or a warp exit, counts as the top. On a belt the bear stays where it is
        // instead of getting away.
        if (!above || cell->m_IsWarpOutBoard) {
            if (!cell->m_IsConveyerBeltBoard) {
                ReleaseBear(cell);
            }
        } else if (above->Piece() && above->IsPanelItemDrop() && !above->Holds(ItemType::JellyBear)) {
            // Must come before `Jump`, which swaps the pieces and leaves the other piece in
            // `cell`.
            jumped.push_back(cell->Piece());
            Jump(cell, above);
        }
    }
}

void BearJumpStep::Jump(Board* from, Board* to) {
    constexpr float kSeconds = 0.5f;
    constexpr float kNearer = 0.3f;

    auto* bear = static_cast<JellyBearItem*>(from->Piece());
    Item* other = to->Piece();
    // The board is swapped at once and the tweens only catch up, so each piece flies to the cell
    // that already owns it.
    from->SwapPieceWith(to);

    PlayLevelSound(LevelClip::BearJump);
    bear->Owner()->position.z -= kNearer;
    bear->playAnim();
    Animate(from, Finish(TweenMove(other->Owner(), from->GetBoardPos(), kSeconds).SetEase(Ease::OutQuart)));
    Animate(to, Finish(TweenMove(bear->Owner(), to->GetBoardPos(), kSeconds).SetEase(Ease::InOutBack)));
}

void BearSpawnStep::Step_Init() {
    ChainStep::Step_Init();
    Bear_Interval = 0;
}

void BearSpawnStep::Step_Play() {
    if (!IsSpawnDue()) {
        SpecialItemStep_After();
        return;
    }

    // Without a fitting start nothing is animated and the step ends on the next frame. The
    // interval has been reset already, so the count starts anew.
    if (Board* cell = DrawBearStart()) {
        const Item* bear = cell->GenItem(ItemType::JellyBear, ColorType::Rnd);
        PlayLevelSound(LevelClip::BearJump);
        Animate(cell, Finish(TweenScale(bear->Owner(), 1, kGrowSeconds).From(0.0f).SetEase(Ease::OutBack)));
    }
}

bool BearSpawnStep::IsSpawnDue() {
    const Stage& stage = *MatchMgr.m_CSD;
    // The counter comes last in the condition, so moves made while the goal is met or the board
    // has its maximum of bears do not count. With an interval of 3, the third counted move spawns.
    if (Board::Lists().m_ListBearStartPanel.empty() || IsBearGoalMet(MissionMgr) ||
        Pieces().live.jellyBears >= stage.Bear_MaxExist || ++Bear_Interval < stage.Bear_Interval) {
        return false;
    }

    Bear_Interval = 0;
    return true;
}

} // namespace plum
