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

constexpr int kRounds = 3;
constexpr int kGamesInARound = 100;

/// Plays the games one after the other. `playOne` tells whether its game has ended. The best round counts,
/// since other programs slow a bot more than `FairTimer` corrects.
BenchmarkResult MeasureBot(double leastSpeedUp, const std::function<bool()>& playOne) {
    bool allEnded = true;
    double speedUp = 0;
    for (int round = 0; round < kRounds; ++round) {
        FairTimer timer;
        const double start = GameClock().Time();
        for (int played = 0; played < kGamesInARound; ++played) {
            timer.Time([&] { allEnded &= playOne(); });
        }
        speedUp = std::max(speedUp, (GameClock().Time() - start) / timer.Seconds());
    }
    return {fmt::format("{:.0f} x real time", speedUp), allEnded && speedUp >= leastSpeedUp};
}

} // namespace

/// Whole games, from the set-up to the end of bonus time, with all the waits of the real rules. It plays
/// as it does when it rates levels: on the board alone, without particles and beams.
BENCHMARK(bot) {
    const ScratchGame game;
    SetShowsDecoration(false);
    BareLevel::Author(1, "moves 30\ngoal red 70\ngoal blue 70");

    const BareLevel level(1);
    Bot bot(1);
    return MeasureBot(12000, [&] {
        const bool hasEnded = bot.PlayOut() >= LevelOutcome::Won;
        MatchManager::Instance()->StartGame();
        return hasEnded;
    });
}

/// The same on the map engine's board.
BENCHMARK(map_bot) {
    const ScratchGame game;
    SetShowsDecoration(false);
    const MapLevelText text{.rows = PlainMapRows(), .goals = "N1:70,N5:70"};

    const BareMapLevel level(text.Record());
    MapBot bot(1);
    return MeasureBot(7500, [&] {
        const bool hasEnded = bot.PlayOut() >= LevelOutcome::Won && FinishEndBonus();
        GameMain::Main().StartProto(text.Record());
        return hasEnded;
    });
}

} // namespace plum
