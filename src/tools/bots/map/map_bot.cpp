/*
 * Plays a map level by scoring the legal moves, sending the best one to the board's input and
 * ticking until the board settles. `PlayMove` does one such round and `PlayOut` repeats it. Both
 * need a running level, because they go through `GameMain::Main()` and `BoardManager::Main()`.
 */
#include "tools/bots/map/map_bot.h"

#include "engine/game.h"
#include "engine/graphics/camera.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/input/control_assistant.h"
#include "map3/play/loop/game_main.h"
#include "map3/play/matching/board_search.h"
#include "map3/play/results/end_bonus.h"
#include "tools/bots/level_watch.h"
#include "tools/bots/map/map_worth.h"

namespace plum {

namespace {

/// A player misjudges a move by up to this share of its worth.
constexpr float kMapMisjudgement = 0.2f;

// Expects a move that goes right or up. A move from 3,4 to 4,4 becomes a drag from 3,4 to the
// right or, backwards, one from 4,4 to the left.
MapDrag DragOf(const MapMove& move, bool backwards) {
    const Side side = move.toX > move.fromX ? Side::Right : Side::Top;
    return backwards ? MapDrag{{move.toX, move.toY}, Utils::MirrorSide(side)}
                     : MapDrag{{move.fromX, move.fromY}, side};
}

} // namespace

std::optional<MapDrag> MapBot::Choose(Random& random, Style style) {
    BoardManager& board = *BoardManager::Main();
    const MapWorth worth(GameMain::Main(), board);

    std::optional<MapDrag> best;
    float bestScore = -1;
    for (const MapMove& move : FindMoves(board)) {
        // Each move gets its own random number. With 0.5, a worth of 10 scores 10 * (1 - 0.2 *
        // 0.5) = 9, so it can lose to a move worth 9.5.
        const float score = style == Style::Fair
                                ? worth.OfMove(move) * (1 - kMapMisjudgement * random.Value())
                                : random.Value();
        // Starting from -1 lets a move with the score 0 win. On a tie, the earlier move stays.
        if (score > bestScore) {
            bestScore = score;
            best = DragOf(move, random.Chance(0.5f));
        }
    }
    return best;
}

void MapBot::Make(const MapDrag& drag) {
    ControlAssistant::Main()->Drag(BoardManager::Main()->GetChip(drag.from.x, drag.from.y), drag.side);
}

bool MapBot::PlayMove() {
    const std::optional<MapDrag> drag = Choose(random, style);
    if (!drag) {
        return false;
    }

    // A refused swap does not change `eventCount`; a swap that is undone raises it by one.
    const GameMain& game = GameMain::Main();
    const int eventsBefore = game.eventCount;
    Make(*drag);
    // If 7 events were counted before, 8 means undone and 9 or more means kept. A move after which
    // the board does not wait again, for example because it ended the level, also counts as kept.
    const bool isKept = SettleLevel() != LevelOutcome::Waiting || game.eventCount > eventsBefore + 1;
    movesMade += isKept;
    return isKept;
}

LevelOutcome MapBot::PlayOut() {
    SettleLevel();
    // `PlayMove` returning false ends the loop with the board still waiting, so a result of
    // `Waiting` means that the bot is stuck.
    while (CurrentOutcome() == LevelOutcome::Waiting && PlayMove()) {
    }
    return CurrentOutcome();
}

bool FinishEndBonus() {
    const EndBonus& bonus = GameMain::Main().Bonus();
    for (int frame = 0; frame < 2 * kFreezeFrames && bonus.isFestivalPlaying; ++frame) {
        Game::Current().Tick();
    }
    return !bonus.isFestivalPlaying;
}

Vec2 ScreenPointOf(BoardPosition position) {
    const BoardManager& board = *BoardManager::Main();
    return Camera::For(board.slotGroup)->WorldToScreen(board.GetSlotPosition(position.x, position.y));
}

} // namespace plum
