// The memory that textures take at the worst moment: in a finished room or a level, under popups and an ad.

#include "ads/advertisement_manager.h"
#include "app/compose.h"
#include "core/save/model.h"
#include "core/scenes/scene_loader.h"
#include "core/text/date_time.h"
#include "decor/room/room_data.h"
#include "engine/game.h"
#include "tools/benchmarks/benchmark.h"
#include "tools/benchmarks/frame_meter.h"
#include "tools/staging/staging.h"
#include "ui/popup/popup_system.h"

namespace plum {

namespace {

/// All side buttons are unlocked at this level.
constexpr int kLevel = 35;
constexpr double kMostMegabytes = 181;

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

/// The peak texture memory while the current scene shows its largest popups, and an ad over the last.
double HeaviestMoment() {
    using enum PopupType;

    FrameMeter meter;
    double heaviest = 0;
    const auto watch = [&](int frames) {
        for (int frame = 0; frame < frames; ++frame) {
            heaviest = std::max(heaviest, meter.Measure().textureMegabytes);
        }
    };

    watch(2 * kTicksPerSecond);
    for (const PopupType type : {PopupGardenQuest, PopupLeaderboard, PopupDailyQuest, PopupGemStore}) {
        OpenPopup(type);
        watch(kTicksPerSecond);
    }
    Ads().ShowRewardedAd("benchmark", [] {});
    watch(kTicksPerSecond);
    if (!Game::Current().IsHeld()) {
        throw std::runtime_error("the ad that was to be measured did not come");
    }
    return heaviest;
}

} // namespace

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

    const double heaviest =
        std::max({measure(1, false), measure(2, false), measure(3, false), measure(1, true)});
    return {fmt::format("{:.0f} MB", heaviest), heaviest <= kMostMegabytes};
}

} // namespace plum
