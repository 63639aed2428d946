// The bot's line in the benchmark.

#include "boards/decoration.h"
#include "engine/game.h"
#include "match3/engine/match_manager.h"
#include "tools/benchmarks/benchmark.h"
#include "tools/bots/bare_level.h"
#include "tools/bots/bot.h"

namespace plum {

/// Whole games, from the set-up to the end of bonus time, with all the waits of the real rules. It plays
/// as it does when it rates levels: on the board alone, without particles and beams.
BENCHMARK(bot) {
    constexpr int kGames = 100;
    constexpr double kLeastSpeedUp = 500;

    const ScratchGame game;
    SetShowsDecoration(false);
    BareLevel::Author(1, "moves 30\ngoal red 70\ngoal blue 70");

    const double start = StopwatchSeconds();
    const BareLevel level(1);
    Bot bot(1);
    bool allEnded = true;
    for (int played = 0; played < kGames; ++played) {
        allEnded &= bot.PlayOut() >= LevelOutcome::Won;
        MatchManager::Instance()->StartGame();
    }

    const double seconds = StopwatchSeconds() - start;
    const double speedUp = GameClock().Time() / seconds;
    return {fmt::format("{:.0f} moves/s, {:.0f} x real time", bot.MovesMade() / seconds, speedUp),
            allEnded && speedUp >= kLeastSpeedUp};
}

} // namespace plum
