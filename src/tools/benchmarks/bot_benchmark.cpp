// How fast the bots play.

#include "boards/decoration.h"
#include "engine/game.h"
#include "map3/play/loop/game_main.h"
#include "match3/engine/match_manager.h"
#include "tools/benchmarks/benchmark.h"
#include "tools/bots/bare_level.h"
#include "tools/bots/bot.h"
#include "tools/bots/map/bare_map_level.h"
#include "tools/bots/map/map_bot.h"
#include "tools/bots/map/map_level_text.h"

namespace plum {

namespace {

constexpr int kBotGames = 100;

/// The result for games that began when the stopwatch read `start` and the game's clock read 0.
BenchmarkResult BotResult(double start, int moves, bool allEnded) {
    constexpr double kLeastSpeedUp = 500;

    const double seconds = StopwatchSeconds() - start;
    const double speedUp = GameClock().Time() / seconds;
    return {fmt::format("{:.0f} moves/s, {:.0f} x real time", moves / seconds, speedUp),
            allEnded && speedUp >= kLeastSpeedUp};
}

} // namespace

/// Whole games, from the set-up to the end of bonus time, with all the waits of the real rules. It plays
/// as it does when it rates levels: on the board alone, without particles and beams.
BENCHMARK(bot) {
    const ScratchGame game;
    SetShowsDecoration(false);
    BareLevel::Author(1, "moves 30\ngoal red 70\ngoal blue 70");

    const double start = StopwatchSeconds();
    const BareLevel level(1);
    Bot bot(1);
    bool allEnded = true;
    for (int played = 0; played < kBotGames; ++played) {
        allEnded &= bot.PlayOut() >= LevelOutcome::Won;
        MatchManager::Instance()->StartGame();
    }
    return BotResult(start, bot.MovesMade(), allEnded);
}

/// The same on the map engine's board.
BENCHMARK(map_bot) {
    const ScratchGame game;
    SetShowsDecoration(false);
    const MapLevelText text{.rows = PlainMapRows(), .goals = "N1:70,N5:70"};

    const double start = StopwatchSeconds();
    const BareMapLevel level(text.Record());
    GameMain& loop = GameMain::Main();
    MapBot bot(1);
    bool allEnded = true;
    for (int played = 0; played < kBotGames; ++played) {
        allEnded &= bot.PlayOut() >= LevelOutcome::Won && FinishEndBonus();
        loop.StartProto(text.Record());
    }
    return BotResult(start, bot.MovesMade(), allEnded);
}

} // namespace plum
