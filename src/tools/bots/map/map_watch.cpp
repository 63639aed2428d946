/*
 * Decides whether the map board waits for the player, is busy, or is over, and gives the reason in
 * words. `Outcome` first looks at the result flag, then asks `WhyLoopIsBusy` and, if that finds
 * nothing, `WhyCellsAreBusy`; the board waits only if both return an empty text. `DescribeMachine`
 * asks the same two in the same order, so a freeze report names the condition that held the board.
 * Except for `IsRunning`, the methods need a running level, as they use the main objects without a
 * check.
 */
#include "tools/bots/map/map_watch.h"

#include "engine/input/touch_area.h"
#include "map3/board/blocks/block_interface.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/cells/slot.h"
#include "map3/board/cells/slot_gravity.h"
#include "map3/board/chips/chip.h"
#include "map3/play/goals/milk_road.h"
#include "map3/play/loop/game_main.h"
#include "map3/play/matching/board_search.h"
#include "map3/play/results/level_results.h"
#include "tools/bots/map/map_bot.h"
#include "tools/bots/map/map_faults.h"
#include "tools/bots/map/map_text.h"

namespace plum {

namespace {

bool CanSlideInto(const Slot* target) {
    return target && target->AcceptsSlidingChip();
}

bool HasChipThatCanFall(const Slot& cell) {
    // A chip whose fall step is off, as under a block that includes a chip, stays put even above a
    // free cell.
    if (!cell.GetChip() || !cell.slotGravity->IsEnabled()) {
        return false;
    }

    // A chip that was handed on in this frame may start to fall only in the next.
    if (!cell.GetChip()->IsAtRest()) {
        return true;
    }

    // The neighbours follow the cell's own drop direction, which need not be down the screen.
    // `DropLock` stops only sliding to the side, not a straight fall.
    const Slot* below = cell.GetNearSlotDropDown();
    const bool canSlide =
        CanSlideInto(cell.GetNearSlotDropDownLeft()) || CanSlideInto(cell.GetNearSlotDropDownRight());
    return (below && below->AcceptsChip()) || (canSlide && !cell.DropLock);
}

/// A pastry bag counts as `destroying` from its first hit on, but stays.
bool HasVanishingBlock(const Slot& cell) {
    return cell.block && cell.block->destroying && cell.block->blockType != IBlockType::PastryBag;
}

/// Empty when the level loop would take a swap.
std::string_view WhyLoopIsBusy(const GameMain& game, const BoardManager& board) {
    // The checks run from the general to the specific, and the first that applies gives the
    // reason.
    if (!game.CanIWait() || game.IsLockDrop()) {
        return "something moves, or drops are locked";
    }
    if (!game.canSwap || game.doingStartCameraTween || !board.isFirstJellyComplete) {
        return "the opening is not over";
    }
    if (!game.isPlaying || !game.isTurnResultEnd || game.Road().isConnectedCandlewyn) {
        return "the turn is not over";
    }
    // With no moves left or the goals met, the board is at rest but the loop has yet to set
    // `isGameResult`. Without this check, a bot would try one move too many.
    if (game.MoveCount() == 0 || game.IsGameSuccess(true)) {
        return "the result is due";
    }
    return "";
}

/// All counters can be 0 for a moment while the board has more to do.
std::string WhyCellsAreBusy(const GameMain& game, BoardManager& board) {
    for (const auto [x, y] : kGridPositions) {
        const Slot* cell = board.GetSlot(x, y);
        if (!cell) {
            continue;
        }

        if (HasVanishingBlock(*cell)) {
            return fmt::format("the block at {},{} is vanishing", x, y);
        }
        if (cell->isPausingGravity) {
            return fmt::format("gravity is paused at {},{}", x, y);
        }
        if (HasChipThatCanFall(*cell)) {
            return fmt::format("the chip at {},{} can fall", x, y);
        }
        // A generator without a chip or a block over it is about to make a chip, so the board is
        // not at rest yet.
        if (cell->generator && !cell->GetChip() && !cell->block) {
            return fmt::format("the generator at {},{} is empty", x, y);
        }
    }

    // These searches cover the whole board, so they come after the cell checks, when nothing is
    // falling or vanishing.
    if (!FindSolutions(board).empty()) {
        return "a match stands ready";
    }
    // A test switches shuffles off by setting `shuffleOrder` beyond all events.
    const bool shuffles = game.shuffleOrder <= game.eventCount;
    // A shuffle is due only if shuffles are on, no special chips can be mixed and there is no
    // ordinary move. With `shuffleOrder` 5 and `eventCount` 3, shuffles count as off, and a board
    // without moves is reported as waiting.
    return shuffles && !IsCanMixMoves(board) && FindMoves(board).empty() ? "a shuffle is due" : "";
}

} // namespace

bool MapWatch::IsRunning() const {
    // All three must exist: the game, the board, and the group that holds the cells.
    return GameMain::Instance() && BoardManager::Main() && BoardManager::Main()->slotGroup;
}

LevelOutcome MapWatch::Outcome() const {
    const GameMain& game = GameMain::Main();
    if (game.isGameResult && game.Results().isWon) {
        return LevelOutcome::Won;
    }
    if (game.isGameResult) {
        // While bought moves are still flying in, the result flag is set although the level may go
        // on, so this is not yet a loss.
        const bool boughtMovesFly = !game.throwingMoveEffectCount.IsIdle();
        return boughtMovesFly ? LevelOutcome::Busy : LevelOutcome::Lost;
    }

    BoardManager& board = *BoardManager::Main();
    // The cells are searched only when the loop has no reason of its own.
    const bool waits = WhyLoopIsBusy(game, board).empty() && WhyCellsAreBusy(game, board).empty();
    return waits ? LevelOutcome::Waiting : LevelOutcome::Busy;
}

std::string MapWatch::DescribeLevel() const {
    return fmt::format("{}goals {}\nmoves {}", FormatMapBoard(*BoardManager::Main()), FormatMapGoals(),
                       GameMain::Main().MoveCount());
}

std::string MapWatch::DescribeMachine() const {
    const GameMain& game = GameMain::Main();
    BoardManager& board = *BoardManager::Main();

    // This does not look at the result flag first, as `Outcome` does. After the level is over, the
    // reason can still name something else, so read it together with "result" at the end.
    std::string reason(WhyLoopIsBusy(game, board));
    if (reason.empty()) {
        reason = WhyCellsAreBusy(game, board);
    }
    return fmt::format(
        "{}; animate {}, matching {}, gravity {}, rolling {}, milk {}, flights {}, bottles {}; "
        "playing {}, drops locked {}, turn over {}, result {}",
        reason.empty() ? "the board waits" : reason, game.animate.Count(), game.matching.Count(),
        game.gravity.Count(), game.rolling.Count(), game.fillingMilkEffectCount.Count(),
        game.throwingCollectItemCount.Count(), game.SpewingCandyFactoryCount.Count(), game.isPlaying,
        game.IsLockDrop(), game.isTurnResultEnd, game.isGameResult);
}

std::vector<std::string> MapWatch::FindFaults() const {
    return FindMapFaults(GameMain::Main(), *BoardManager::Main());
}

std::optional<FingerMove> MapWatch::ChooseMove(Random& random) const {
    const std::optional<MapDrag> drag = MapBot::Choose(random, MapBot::Style::Fair);
    if (!drag) {
        return std::nullopt;
    }
    // The finger goes from the middle of one cell to the middle of its neighbour, both turned into
    // screen points.
    return FingerMove{ScreenPointOf(drag->from), ScreenPointOf(drag->from.Step(drag->side))};
}

bool MapWatch::TakesTouchAt(Vec2 screen) const {
    const GameMain& game = GameMain::Main();
    // Any touch area at that point, such as a popup's, would take the touch before the board.
    // During a tutorial the answer is no for every point.
    return game.AcceptsSwap() && !game.isTutorial && !HitTest(screen).area;
}

} // namespace plum
