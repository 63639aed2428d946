/*
 * Shows the player which two cells to swap: bars round the pair as one shape, and a hand that
 * drags between them over and over. Drawing first clears what an earlier call left, checks the
 * pair, then fills the list of pieces and starts the hand's routine. Removing empties the list and
 * the cursor together, so it does no harm when nothing is shown.
 */
#include "map3/board/board/taught_swap.h"

#include "engine/tween/tween.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/cells/slot.h"
#include "map3/board/input/content_assistant.h"

namespace plum {

void TaughtSwap::DrawTutorialOutlineEffect() {
    constexpr Vec2 kCursorOffset(10, 10);

    RemoveTutorialOutlineEffect();
    const MapBoardData& data = *board.boardData;
    const BoardPosition first(data.tutorial1X, data.tutorial1Y);
    const BoardPosition second(data.tutorial2X, data.tutorial2Y);
    // The left or lower cell, and the other one.
    const BoardPosition start = std::min(first, second);
    const BoardPosition end = std::max(first, second);
    // For (3, 4) and (3, 5), `start` is (3, 4) and its step to the top is `end`, so the pair is
    // vertical. A diagonal or distant pair fails both this test and the one to the right.
    const bool isVertical = end == start.Step(Side::Top);
    if (!data.HasTutorialCells() || (!isVertical && end != start.Step(Side::Right))) {
        return;
    }

    enabledTutorialOutlineEffect = true;
    for (const Side side : Utils::straightSides) {
        // The edge that the two cells share gets no bar from either of them, so the pair is framed
        // by six bars rather than eight.
        if (start.Step(side) != end) {
            AddBar(start, side);
        }
        if (end.Step(side) != start) {
            AddBar(end, side);
        }
    }

    const Vec2 startPlace = BoardManager::GetSlotLocalPosition(start.x, start.y);
    const Vec2 endPlace = BoardManager::GetSlotLocalPosition(end.x, end.y);
    objTutorialGuideCursor =
        ContentAssistant::GetItem("TutorialGuideCursor", board.slotGroup, startPlace + kCursorOffset);
    if (objTutorialGuideCursor) {
        // The hand drags to the right, or down.
        board.StartRoutine(MoveCursor(objTutorialGuideCursor, isVertical ? startPlace : endPlace,
                                      isVertical ? endPlace : startPlace));
    }
}

void TaughtSwap::RemoveTutorialOutlineEffect() {
    enabledTutorialOutlineEffect = false;
    // The cursor may be null here, since the loop skips nulls. Both members are emptied before the
    // first piece is destroyed.
    objTutorialEffects.push_back(std::exchange(objTutorialGuideCursor, nullptr));
    for (SceneObject* piece : std::exchange(objTutorialEffects, {})) {
        if (piece) {
            piece->Destroy();
        }
    }
}

void TaughtSwap::AddBar(BoardPosition position, Side side) {
    if (const Slot* cell = board.GetSlot(position)) {
        objTutorialEffects.emplace_back(cell->PutOnEdge("TutorialOutlineEffect", side));
    }
}

Routine TaughtSwap::MoveCursor(Ref<SceneObject> cursor, Vec2 forward, Vec2 back) {
    constexpr float kLiftedScale = 1.3f;
    constexpr float kPressSeconds = 0.2f;
    constexpr float kHoldSeconds = 0.5f;
    constexpr float kDragSeconds = 1;
    constexpr float kReturnSeconds = 0.74f;
    constexpr float kPauseSeconds = 0.2f;

    co_await Seconds(kPauseSeconds);
    // The reference is tested between rounds, and its turning null is the loop's own way out.
    while (cursor) {
        // The parts run one after another, so a round lasts 2.84 s: 0.2 press, 0.5 hold, 1 drag,
        // 0.2 lift, 0.74 return and 0.2 pause.
        const Tween round = Sequence(cursor)
                                .Append(TweenScale(cursor, 1, kPressSeconds))
                                .AppendInterval(kHoldSeconds)
                                .Append(TweenLocalMove(cursor, forward, kDragSeconds))
                                .Append(TweenScale(cursor, kLiftedScale, kPressSeconds))
                                .Append(TweenLocalMove(cursor, back, kReturnSeconds))
                                .AppendInterval(kPauseSeconds);
        co_await round.Finished();
    }
}

} // namespace plum
