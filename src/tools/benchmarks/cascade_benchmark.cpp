// Benchmarks of the heaviest moves of each engine.

#include "app/compose.h"
#include "core/records/player_data.h"
#include "core/scenes/scene_loader.h"
#include "engine/base/random.h"
#include "engine/game.h"
#include "match3/engine/match_manager.h"
#include "tools/benchmarks/benchmark.h"
#include "tools/benchmarks/frame_meter.h"
#include "tools/bots/bare_level.h"
#include "tools/bots/bot.h"
#include "tools/bots/level_watch.h"
#include "tools/bots/map/map_bot.h"
#include "tools/bots/map/map_level_text.h"

#include <algorithm>
#include <stdexcept>
#include <vector>

namespace plum {

namespace {

/// A swap that sets off a long cascade.
struct HeavyMove {
    /// Opens a level with two special pieces side by side, in the whole level scene.
    void (*openLevel)();
    void (*swapPair)();
};

void OpenStage(std::string_view text) {
    constexpr int kLevel = 12;

    BareLevel::Author(kLevel, text);
    PlayerData::Current().match3Data.level = kLevel;
    GameScenes().LoadNow(LoadSceneUtility::Match3SceneName);
}

void OpenStageWithTwoColourBombs() {
    OpenStage("goal red 99\ngoal blue 99\nput @@ 4,4 5,4");
}

/// With only four colours, a quarter of the board flies off as butterflies.
void OpenStageWithColourBombAndButterfly() {
    OpenStage("colors r y g b\ngoal red 999\ngoal blue 999\nput @@ 4,4\nput rf 5,4");
}

void SwapStagePair() {
    const MatchManager& match = *MatchManager::Instance();
    Bot::Make({match.GetBoard(4, 4), match.GetBoard(5, 4)});
}

void OpenMapLevelWithTwoRainbows() {
    MapLevelText level{.rows = PlainMapRows(), .goals = "N1:99,N5:99"};
    PacketGameMapData board = level.BoardRecord();
    MapBoardData cells(board);
    cells.SetChip(4, 4, ChipType::RainbowBomb, 0);
    cells.SetChip(5, 4, ChipType::RainbowBomb, 0);
    board.board_data = cells.GetBoardJsonFormat(level.mode);

    MapData::ReceiveServerGameData({level.LevelRecord()});
    MapData::ReceiveServerMapData({board});
    PlayerData::Current().match3Data.level = level.gid;
    MapData::SetMain(MapData(level.gid));
    GameScenes().LoadNow("MapLevel");
}

void SwapMapRainbows() {
    MapBot::Make({{4, 4}, Side::Right});
}

/// Plays the move as a player would: in a new game, with every effect and flight.
std::vector<FrameCost> PlayCascade(const HeavyMove& move) {
    constexpr int kThinkingFrames = 3 * kTicksPerSecond;

    const ScratchGame game;
    FrameMeter meter;
    ComposeGame(*game);
    RulesRandom().Seed(1);
    LooksRandom().Seed(1);
    move.openLevel();
    if (SettleLevel() != LevelOutcome::Waiting) {
        throw std::runtime_error("the level does not start");
    }
    for (int frame = 0; frame < kThinkingFrames; ++frame) {
        meter.Measure();
    }

    move.swapPair();
    std::vector<FrameCost> frames;
    FairTimer timer;
    while (CurrentOutcome() == LevelOutcome::Busy) {
        if (frames.size() == kFreezeFrames) {
            throw std::runtime_error("the board does not settle");
        }
        timer.Time([&] { frames.push_back(meter.Measure()); });
    }
    if (frames.empty()) {
        throw std::runtime_error("the move was not made");
    }
    for (FrameCost& frame : frames) {
        frame.logicMilliseconds *= timer.Correction();
    }
    return frames;
}

/// `mostMilliseconds` is for the logic of any one frame, `mostInAll` for that of the longest cascade.
BenchmarkResult MeasureCascades(const std::vector<HeavyMove>& moves, double mostMilliseconds,
                                double mostInAll) {
    double milliseconds = 0;
    double inAll = 0;
    int drawCalls = 0;
    for (const HeavyMove& move : moves) {
        double sum = 0;
        for (const FrameCost& frame : MedianOfThree([&] { return PlayCascade(move); })) {
            milliseconds = std::max(milliseconds, frame.logicMilliseconds);
            sum += frame.logicMilliseconds;
            drawCalls = std::max(drawCalls, frame.drawCalls);
        }
        inAll = std::max(inAll, sum);
    }
    return {fmt::format("{:.2f} ms logic, {:.0f} ms in all, {} draw calls", milliseconds, inAll, drawCalls),
            milliseconds <= mostMilliseconds && inAll <= mostInAll && drawCalls <= kMostDrawCalls};
}

} // namespace

BENCHMARK(cascade) {
    return MeasureCascades(
        {{OpenStageWithTwoColourBombs, SwapStagePair}, {OpenStageWithColourBombAndButterfly, SwapStagePair}},
        1, 13);
}

BENCHMARK(map_cascade) {
    return MeasureCascades({{OpenMapLevelWithTwoRainbows, SwapMapRainbows}}, 0.7, 8);
}

} // namespace plum
