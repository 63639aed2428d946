// The figures of `--bench` that need the whole game.

#include "app/compose.h"
#include "core/save/model.h"
#include "engine/game.h"
#include "engine/graphics/screenshot.h"
#include "events/quests/daily_quests.h"
#include "tools/benchmarks/benchmark.h"

namespace plum {

namespace {

/// Three rooms, a day's quests, and every event running, after sixty levels.
void FillRecord(PlayerData& player) {
    for (int roomId = 1; roomId <= 3; ++roomId) {
        player.homeDesignData.SetUnlockRoom(roomId);
        player.homeDesignData.GetUnlockedRoomData(roomId)->boughtItemData.assign(20, {"floor_lamp", 2, 7});
    }

    QuestUtility::BuildQuestList();
    player.collectorData.claimedPacks.assign(20, 19);
    player.seasonPassData.claimedFreePack.assign(25, 25);
    player.seasonPassData.claimedActivePack.assign(25, 25);

    player.userMainData = {"Gardener", 7, std::vector<DataLevel>(60, {60, 93.25f})};
    player.gardenRaceData.infUser.assign(5, player.userMainData);
    player.gardenQuestData.infUser.assign(10, {"Rival", 3});
    player.gardenQuestData.infUser.front() = player.userMainData;
}

} // namespace

BENCHMARK(save) {
    constexpr int kRounds = 200;

    ScratchGame scratch;
    Model::Instance().Load();
    FillRecord(PlayerData::Current());

    const double start = StopwatchSeconds();
    for (int round = 0; round < kRounds; ++round) {
        Model::Instance().RecordText();
    }
    const double milliseconds = (StopwatchSeconds() - start) * 1000 / kRounds;
    return {fmt::format("{:.2f} ms", milliseconds), milliseconds < 1};
}

BENCHMARK(start) {
    const double start = StopwatchSeconds();
    ScratchGame scratch;
    ComposeGame(Game::Current());
    Game::Current().Tick();
    CaptureScreen();

    const double seconds = StopwatchSeconds() - start;
    return {fmt::format("{:.2f} s", seconds), seconds <= 1};
}

} // namespace plum
