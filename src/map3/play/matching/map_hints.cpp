#include "map3/play/matching/map_hints.h"

#include "engine/base/random.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/chips/chip.h"
#include "map3/play/loop/game_main.h"
#include "map3/play/matching/board_search.h"

namespace plum {

namespace {

constexpr float kHintRestSeconds = 0.5f;
constexpr float kHintDelay = 3.5f;

/// A plain line of three is worth this, and is hinted at only by chance.
constexpr int kPlainMatchValue = 3;
/// Two chips of potential 5 are worth more than their product.
constexpr int kBestMixProduct = 25;
constexpr int kBestMixValue = 100;

/// The last move whose match passes the test, or null.
template <class Test>
const MapMove* LastMatchMove(const std::vector<MapMove>& moves, Test test) {
    const MapMove* last = nullptr;
    for (const MapMove& move : moves) {
        if (move.solution && test(move)) {
            last = &move;
        }
    }
    return last;
}

int HintValue(const BoardManager& board, const MapMove& move) {
    if (move.solution) {
        return move.solution->potential;
    }

    const int product = board.GetChip(move.fromX, move.fromY)->GetPotential() *
                        board.GetChip(move.toX, move.toY)->GetPotential();
    return product == kBestMixProduct ? kBestMixValue : product;
}

MapMove ChooseHint(const BoardManager& board, const std::vector<MapMove>& moves) {
    const auto makesRainbow = [](const MapMove& move) { return move.solution->itemBlock51Count > 0; };
    if (const MapMove* move = LastMatchMove(moves, makesRainbow)) {
        return *move;
    }

    const auto makesBomb = [](const MapMove& move) {
        const Solution& match = *move.solution;
        return match.itemBlock33Count > 0 || match.itemBlock41Count > 0 || match.boxCombinationCount > 0;
    };
    if (const MapMove* move = LastMatchMove(moves, makesBomb)) {
        return *move;
    }

    const MapMove best =
        std::ranges::max(moves, {}, [&board](const MapMove& move) { return HintValue(board, move); });
    return HintValue(board, best) > kPlainMatchValue ? best : LooksRandom().Pick(moves);
}

/// The chips that would match, as they stand before the swap; or the two that would combine.
std::vector<BoardPosition> HintedCells(const MapMove& move) {
    std::vector<BoardPosition> cells{{move.fromX, move.fromY}, {move.toX, move.toY}};
    if (!move.solution) {
        return cells;
    }

    const Solution& match = *move.solution;
    std::ranges::copy(match.Cells(), std::back_inserter(cells));
    std::erase(cells, BoardPosition(match.x, match.y));
    return cells;
}

/// On a board without a swap, a candy can still be rolled.
Chip* HintedCandy(BoardManager& board) {
    const std::vector<Chip*> chips = board.AllChips();
    const auto candy = std::ranges::find(chips, ChipType::CandyChip, &Chip::chipType);
    return candy != chips.end() && IsExistCandyChipOrRainbowChip(board) ? *candy : nullptr;
}

} // namespace

Routine MapHints::ShowingHintRoutine() {
    int hintOrder = 0;

    while (true) {
        co_await game.WaitForRest(kHintRestSeconds);

        float idleSeconds = 0;
        for (; game.CanIWait() && idleSeconds < kHintDelay; idleSeconds += GameClock().DeltaTime()) {
            co_await NextFrame();
        }

        // It comes only once. Behind a popup, or while a booster is armed, the player would miss it.
        if (idleSeconds >= kHintDelay && game.AcceptsSwap() && game.eventCount > hintOrder) {
            hintOrder = game.eventCount;
            ShowHint();
        }
    }
}

void MapHints::ShowHint() {
    BoardManager& board = *game.board;
    if (!game.isPlaying || game.IsMovingNextMap) {
        return;
    }

    const std::vector<MapMove> moves = FindMoves(board);
    if (moves.empty()) {
        if (Chip* candy = HintedCandy(board)) {
            candy->LookAtMe(game.eventCount);
        }
        return;
    }

    const auto isTaught = [&board](const MapMove& move) {
        return board.taughtSwap.enabledTutorialOutlineEffect &&
               board.boardData->IsTutorialPair({move.fromX, move.fromY}, {move.toX, move.toY});
    };
    if (const auto taught = std::ranges::find_if(moves, isTaught); taught != moves.end()) {
        bestMove = *taught;
    } else if (!bestMove) {
        bestMove = ChooseHint(board, moves);
    }

    for (const auto [x, y] : HintedCells(*bestMove)) {
        if (Chip* chip = board.GetChip(x, y)) {
            chip->LookAtMe(game.eventCount);
        }
    }
}

} // namespace plum
