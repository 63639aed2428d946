// The board's lines in the benchmark.

#include "engine/benchmark/benchmark.h"
#include "engine/game.h"
#include "engine/graphics/screenshot.h"
#include "match3/bot/bare_level.h"
#include "match3/bot/bot.h"
#include "match3/engine/match_manager.h"

namespace plum {

namespace {

constexpr auto kPlainLevel = "moves 30\ngoal red 70\ngoal blue 70";
constexpr auto kTwoColorBombs = "goal red 999\nput @@ 4,4 5,4";

/// Swaps the two colour bombs and hands every frame's logic time to `watch`, until the board has settled.
template <class Watch>
void PlayCascade(Watch watch) {
    RulesRandom().Seed(1);
    const BareLevel level(1);
    SettleLevel();

    const MatchManager& match = *MatchManager::Instance();
    Bot::Make({match.GetBoard(4, 4), match.GetBoard(5, 4)});
    for (size_t frame = 0; frame < kFreezeFrames && CurrentOutcome() == LevelOutcome::Busy; ++frame) {
        const double start = StopwatchSeconds();
        Game::Current().Tick();
        watch(frame, StopwatchSeconds() - start);
    }
}

} // namespace

/// Whole games, from the set-up to the end of bonus time, with all the waits of the real rules.
BENCHMARK_FIGURE(bot) {
    constexpr int kGames = 100;
    constexpr double kLeastSpeedUp = 500;

    const ScratchGame game;
    SetShowsDecoration(false);
    BareLevel::Author(1, kPlainLevel);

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

/// The worst frame of two colour bombs swapped, each time in a fresh level.
BENCHMARK_FIGURE(cascade) {
    constexpr int kRuns = 3;
    constexpr double kMostMilliseconds = 2;
    constexpr int kMostDrawCalls = 150;

    const ScratchGame game;
    BareLevel::Author(1, kTwoColorBombs);

    // The runs are alike frame by frame, so a frame's best time is what it takes when nothing interrupts it.
    std::vector<double> frameSeconds;
    for (int run = 0; run < kRuns; ++run) {
        PlayCascade([&frameSeconds](size_t frame, double seconds) {
            frameSeconds.resize(std::max(frameSeconds.size(), frame + 1), seconds);
            frameSeconds[frame] = std::min(frameSeconds[frame], seconds);
        });
    }

    int drawCalls = 0;
    Game::Current().SetScreenSize({135, 240});
    PlayCascade([&drawCalls](size_t, double) {
        CaptureScreen();
        drawCalls = std::max(drawCalls, CurrentDrawStatistics().drawCalls);
    });

    const double milliseconds = 1000 * std::ranges::max(frameSeconds);
    return {fmt::format("{:.2f} ms logic, {} draw calls", milliseconds, drawCalls),
            milliseconds <= kMostMilliseconds && drawCalls > 0 && drawCalls <= kMostDrawCalls};
}

} // namespace plum
