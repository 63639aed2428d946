// The figures of `--bench` for the home screen at its busiest: a finished room under all its buttons.

#include "ads/advertisement_manager.h"
#include "app/compose.h"
#include "core/save/model.h"
#include "core/scenes/scene_loader.h"
#include "core/text/date_time.h"
#include "decor/room/room_data.h"
#include "engine/game.h"
#include "engine/graphics/screenshot.h"
#include "tools/benchmarks/frame_benchmark.h"
#include "tools/staging/staging.h"
#include "ui/popup/popup_system.h"

namespace plum {

namespace {

/// Every side button has come by then.
constexpr int kLevel = 35;
constexpr float kMostMegabytes = 200;

void EnterFinished(const RoomData& room) {
    PlayerData& player = PlayerData::Current();
    player.match3Data.level = kLevel;
    Furnish(player, room.id, room.maxItemCount);
    player.homeDesignData.GetCurrentUnlockedRoomData()->decorAwards = {room.maxItemCount};

    // With the news all seen and the daily bonus taken, no popup covers the room.
    IntroduceAllEvents(player);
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
    return frame;
}

/// The most that the textures take while the present scene shows its richest popups, and an ad over the last.
float HeaviestMoment() {
    using enum PopupType;

    float heaviest = 0;
    const auto lookAfter = [&heaviest](int frames) {
        for (int frame = 0; frame < frames; ++frame) {
            Game::Current().Tick();
        }
        CaptureScreen();
        heaviest = std::max(heaviest, CurrentDrawStatistics().textureMegabytes);
    };

    lookAfter(2 * kTicksPerSecond);
    for (const PopupType type : {PopupGardenQuest, PopupLeaderboard, PopupDailyQuest, PopupGemStore}) {
        OpenPopup(type);
        // Once as it springs up, which takes half-size copies, and once at rest.
        lookAfter(2);
        lookAfter(kTicksPerSecond);
    }
    Ads().ShowRewardedAd("benchmark", [] {});
    lookAfter(kTicksPerSecond);
    if (!Game::Current().IsHeld()) {
        LogError("The ad that was to be measured did not come");
    }
    return heaviest;
}

} // namespace

BENCHMARK(veranda) {
    return MeasureRoom(1);
}

BENCHMARK(kitchen) {
    return MeasureRoom(2);
}

BENCHMARK(attic) {
    return MeasureRoom(3);
}

BENCHMARK(textures) {
    const auto measure = [](int roomId, bool inLevel) {
        const ScratchGame scratch;
        ComposeGameInScene(Game::Current(), "", {});
        EnterFinished(*RoomDataTable::Instance().GetRoomDataWithId(roomId));
        if (inLevel) {
            GameScenes().LoadNow(LoadSceneUtility::Match3SceneName);
        }
        return HeaviestMoment();
    };

    const float heaviest =
        std::max({measure(1, false), measure(2, false), measure(3, false), measure(1, true)});
    return {fmt::format("{:.0f} MB", heaviest), heaviest <= kMostMegabytes};
}

} // namespace plum
