// The benchmark's lines for the heaviest move of each engine: two colour bombs swapped.

#include "app/compose.h"
#include "core/records/player_data.h"
#include "core/scenes/scene_loader.h"
#include "engine/base/random.h"
#include "engine/game.h"
#include "engine/graphics/screenshot.h"
#include "match3/engine/match_manager.h"
#include "tools/benchmarks/benchmark.h"
#include "tools/bots/bare_level.h"
#include "tools/bots/bot.h"
#include "tools/bots/level_watch.h"
#include "tools/bots/map/map_bot.h"
#include "tools/bots/map/map_level_text.h"

#include <algorithm>
#include <array>
#include <vector>

namespace plum {

namespace {

struct Cascade {
    /// The logic of each frame.
    std::vector<double> milliseconds;
    int mostDrawCalls = 0;
};

/// The heaviest move of one engine.
struct HeavyMove {
    /// Opens a level with two colour bombs side by side, in the whole level scene.
    void (*openLevel)();
    void (*swapBombs)();
};

void OpenStageWithTwoColourBombs() {
    constexpr int kLevel = 12;

    BareLevel::Author(kLevel, "goal red 99\ngoal blue 99\nput @@ 4,4 5,4");
    PlayerData::Current().match3Data.level = kLevel;
    GameScenes().LoadNow(LoadSceneUtility::Match3SceneName);
}

void SwapStageColourBombs() {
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

/// As a player meets it: in a new game, with every effect and flight. No frames when the level does not
/// start.
Cascade PlayCascade(const HeavyMove& move) {
    constexpr int kThinkingFrames = 3 * kTicksPerSecond;

    const ScratchGame game;
    ComposeGame(*game);
    game->SetScreenSize({135, 240});
    RulesRandom().Seed(1);
    LooksRandom().Seed(1);
    move.openLevel();
    if (SettleLevel() != LevelOutcome::Waiting) {
        return {};
    }
    for (int frame = 0; frame < kThinkingFrames; ++frame) {
        game->Tick();
    }
    CaptureScreen();

    move.swapBombs();
    Cascade cascade;
    for (int frame = 0; frame < kFreezeFrames && CurrentOutcome() == LevelOutcome::Busy; ++frame) {
        const double start = WorkSeconds();
        game->Tick();
        cascade.milliseconds.push_back(1000 * (WorkSeconds() - start));

        CaptureScreen();
        cascade.mostDrawCalls = std::max(cascade.mostDrawCalls, CurrentDrawStatistics().drawCalls);
    }
    return cascade;
}

/// The same game is played three times from a cold start, and each frame counts with the middle one of its
/// times: what the game does, loading included, is in all three, and a hiccup of the machine in only one.
Figure MeasureCascade(const HeavyMove& move) {
    constexpr double kMostMilliseconds = 2;
    constexpr int kMostDrawCalls = 150;

    const std::array games{PlayCascade(move), PlayCascade(move), PlayCascade(move)};
    const size_t frames = games[0].milliseconds.size();
    if (games[1].milliseconds.size() != frames || games[2].milliseconds.size() != frames) {
        return {"the same seed gave different games", false};
    }

    double milliseconds = 0;
    for (size_t frame = 0; frame < frames; ++frame) {
        std::array times{games[0].milliseconds[frame], games[1].milliseconds[frame],
                         games[2].milliseconds[frame]};
        std::ranges::sort(times);
        milliseconds = std::max(milliseconds, times[1]);
    }

    const int drawCalls = games[0].mostDrawCalls;
    return {fmt::format("{:.2f} ms logic, {} draw calls", milliseconds, drawCalls),
            milliseconds <= kMostMilliseconds && drawCalls > 0 && drawCalls <= kMostDrawCalls};
}

} // namespace

BENCHMARK(cascade) {
    return MeasureCascade({OpenStageWithTwoColourBombs, SwapStageColourBombs});
}

BENCHMARK(map_cascade) {
    return MeasureCascade({OpenMapLevelWithTwoRainbows, SwapMapRainbows});
}

} // namespace plum
