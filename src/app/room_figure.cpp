// The figure of `--bench` for the home screen at its busiest: a finished room under all its buttons.

#include "app/compose.h"
#include "core/date_time.h"
#include "core/model.h"
#include "core/scene_loader.h"
#include "decor/room/room_data.h"
#include "engine/benchmark/frame_figure.h"
#include "engine/data/resources.h"
#include "engine/game.h"
#include "engine/graphics/screenshot.h"
#include "ui/popup_system.h"

namespace plum {

namespace {

/// Every side button has come by then.
constexpr int kLevel = 35;
constexpr float kMostMegabytes = 200;

void EnterFinished(const RoomData& room) {
    PlayerData& player = PlayerData::Current();
    player.match3Data.level = kLevel;
    player.homeDesignData.SetUnlockRoom(room.id);
    player.homeDesignData.currentRoomId = room.id;

    UnlockedRoomData& saved = *player.homeDesignData.GetCurrentUnlockedRoomData();
    saved.decorAwards = {room.maxItemCount};
    for (const Json& item : resources::LoadJson("data/rooms/" + room.assetBundleName)["items"].Items()) {
        saved.boughtItemData.push_back({item["id"].AsText(), 0, 1});
    }

    // With the news all seen and the daily bonus taken, no popup covers the room.
    player.gardenQuestData.isIntroduced = player.gardenRaceData.isIntroduced = true;
    player.seasonPassData.isIntroduce = player.collectorData.isIntroduce = true;
    player.lastReceiveDailyBonusTime = DateTimeUtility::GetNow().ToString();
    GameScenes().LoadNow(LoadSceneUtility::HomeDesignSceneName);
}

Figure MeasureRoom(int roomId) {
    const ScratchGame scratch;
    ComposeGame(Game::Current());
    Game::Current().Tick();
    EnterFinished(*RoomDataTable::Instance().GetRoomDataWithId(roomId));

    const Figure frame = MeasureFrame();
    if (PopupSystem::Instance().IsShowingPopup()) {
        return {"a popup covers the room"};
    }
    const float megabytes = CurrentDrawStatistics().textureMegabytes;
    return {fmt::format("{}, {:.0f} MB", frame.text, megabytes),
            frame.meetsTarget && megabytes <= kMostMegabytes};
}

} // namespace

BENCHMARK_FIGURE(veranda) {
    return MeasureRoom(1);
}

BENCHMARK_FIGURE(kitchen) {
    return MeasureRoom(2);
}

BENCHMARK_FIGURE(attic) {
    return MeasureRoom(3);
}

} // namespace plum
