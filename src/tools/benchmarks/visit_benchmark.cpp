// Benchmarks that predict the speed on a weak phone. All use one play-through with every frame drawn: the
// home screen, the largest popups, a purchase, and a level up to its win.

#include "app/compose.h"
#include "app/read_ahead.h"
#include "core/save/model.h"
#include "core/scenes/scene_loader.h"
#include "engine/base/files.h"
#include "engine/game.h"
#include "events/quests/daily_quests.h"
#include "services/local/stand_in.h"
#include "tools/benchmarks/benchmark.h"
#include "tools/benchmarks/frame_meter.h"
#include "tools/bots/bot.h"
#include "tools/driver/script.h"
#include "ui/popup/popup_system.h"

#include <algorithm>

namespace plum {

namespace {

// Also the mark by which `MomentOfAFlush` recognises the frames that may wait for the disk.
constexpr auto kPurchase = "a purchase";

// The two lists run in parallel: the moment at an index belongs to the frame at the same index.
struct VisitCost {
    /// Those that the player sees: frames behind the loading screen are left out.
    std::vector<FrameCost> frames;
    /// What was going on in each of them.
    std::vector<std::string> moments;
};

class Visitor {
public:
    // Composes the game, prepares the player with script lines, then makes the stops one after
    // another while `Count` fills `cost`. The result is moved out at the end, so a `Visitor` is
    // good for one visit.
    VisitCost Visit() {
        // An ad comes with the first win, not after minutes of play.
        StandInSettings::Instance().Apply(Json::Parse(R"({"remoteValues": {"winGameAdPeriod": 1}})").value(),
                                          "benchmark");
        ComposeGameInScene(*game, "");
        ReadAhead();
        // The level is played with moves to spare, which make a long bonus time.
        for (const char* line : {"veteran 12", "furnish 1 12", "set giam_limitmove -20"}) {
            RunScriptLine(line);
        }

        VisitHome();
        OpenRichestPopups();
        BuyGems();
        WinLevel();
        return std::move(cost);
    }

private:
    void VisitHome() {
        Enter(LoadSceneUtility::HomeDesignSceneName);
        Wait(3);
        ClosePopups();
    }

    void OpenRichestPopups() {
        using enum PopupType;

        for (const PopupType type : {PopupGemStore, PopupDailyQuest, PopupSeasonPass, PopupLeaderboard,
                                     PopupSpin, PopupStarterPack, PopupLanguage, PopupGameStart}) {
            Open(type);
            ClosePopups();
        }
    }

    void BuyGems() {
        Open(PopupType::PopupCoinStore);
        // Set after `Open`, which names the moment after the popup. Disk waits while the store
        // opens are therefore still reported, and those from here until the popups have closed are
        // excused.
        moment = kPurchase;
        Press("Gems1/Buy");
        Press("ConfirmPurchase");
        Wait(3);
        ClosePopups();
    }

    void WinLevel() {
        Enter(LoadSceneUtility::Match3SceneName);
        WaitUntil([] { return CurrentOutcome() == LevelOutcome::Waiting; });
        Wait(1);

        Bot bot(1);
        // Relies on the order of `LevelOutcome`: `Won` and whatever follows it must mean that play
        // has ended.
        const auto isOver = [] { return CurrentOutcome() >= LevelOutcome::Won; };
        while (!isOver()) {
            const std::optional<BotMove> move = bot.Choose();
            if (!move) {
                throw DriverError("the bot found no move");
            }
            // The move and the tick are measured together, so that the work of starting a swap is
            // charged to a frame.
            Count(meter.Measure([&] {
                Bot::Make(*move);
                game->Tick();
            }));
            // After the last move the level ends instead of waiting for input, so its end must
            // stop this wait too.
            WaitUntil([&] { return isOver() || CurrentOutcome() == LevelOutcome::Waiting; });
        }

        moment = "the end of the level";
        // The ad has to appear here, which is why `Visit` sets the ad period to 1. Without an ad,
        // this press would wait up to the freeze limit and throw.
        Press("AdClose");
        Press("PopupGameWin/Continue");
        Wait(2);
    }

    void Enter(const std::string& scene) {
        // Set before loading, so that a scene change that never finishes is named in the error
        // from `WaitUntil`.
        moment = scene;
        LoadSceneUtility::LoadScene(scene);
        WaitUntil([] { return !LoadSceneUtility::IsChanging(); });
    }

    void Open(PopupType type) {
        moment = EnumName(type);
        // Opening happens inside the measurement because building the popup is part of what its
        // first frame costs.
        Count(meter.Measure([&] {
            if (!OpenPopup(type)) {
                throw DriverError(fmt::format("{} did not open", moment));
            }
            game->Tick();
        }));
        Wait(1);
    }

    void ClosePopups() {
        PopupSystem& popups = PopupSystem::Instance();
        // No frame runs inside this loop, so it relies on `Dismiss` changing the answer of
        // `IsShowingPopup` without a tick.
        while (popups.IsShowingPopup()) {
            popups.Dismiss(popups.TopPopup());
        }
        Wait(1);
    }

    void Press(std::string_view name) {
        WaitUntil([&] { return driver.CanPress(name); });
        // The place is looked up once, so the release lands where the press did even if the button
        // moves while it is held.
        const Vec2 place = driver.MiddleOf(name);
        Count(meter.Measure([&] { driver.PointerDown(place); }));
        Count(meter.Measure([&] { driver.PointerUp(place); }));
    }

    void Wait(int seconds) {
        for (int frame = 0; frame < seconds * kTicksPerSecond; ++frame) {
            Count(meter.Measure());
        }
    }

    void WaitUntil(const std::function<bool()>& isDone) {
        // The condition is tested before each frame, so one that already holds costs no frame.
        // After `kFreezeFrames` frames the visit throws instead of running forever.
        for (int frame = 0; !isDone(); ++frame) {
            if (frame == kFreezeFrames) {
                throw DriverError(fmt::format("the visit got stuck in {}", moment));
            }
            Count(meter.Measure());
        }
    }

    void Count(const FrameCost& frame) {
        if (!LoadSceneUtility::IsChanging()) {
            // Both lists must grow together, or the moments would no longer match their frames.
            cost.frames.push_back(frame);
            cost.moments.push_back(moment);
        }
    }

    ScratchGame game;
    FrameMeter meter;
    Driver driver;
    std::string moment;
    VisitCost cost;
};

const VisitCost& CostOfVisit() {
    // The visits run on first use and the result is kept, so both benchmarks judge the same
    // frames. The moments are those of the last visit while the frames are medians, which fit
    // together only if each visit yields the same frames in the same order.
    static const VisitCost cost = [] {
        VisitCost last;
        last.frames = MedianOfThree([&] { return (last = Visitor().Visit()).frames; });
        return last;
    }();
    return cost;
}

// Needs at least one frame, since the maximum of an empty list is undefined. For frames with 40,
// 95 and 60 draw calls it returns 95.
template <class Value>
Value MostInAFrame(Value FrameCost::* field) {
    return std::ranges::max(CostOfVisit().frames, {}, field).*field;
}

/// Where a frame waited for the disk, apart from a purchase, which must be on it before the goods are shown.
/// Empty when none did.
std::string MomentOfAFlush() {
    const VisitCost& cost = CostOfVisit();
    for (size_t index = 0; index < cost.frames.size(); ++index) {
        if (cost.frames[index].flushes > 0 && cost.moments[index] != kPurchase) {
            return cost.moments[index];
        }
    }
    return "";
}

/// Three rooms, a day's quests, and every event running, after sixty levels.
void FillPlayerData(PlayerData& player) {
    for (int roomId = 1; roomId <= 3; ++roomId) {
        // The room must be unlocked first, because the next line uses its data without a check.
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
    // One of the ten entries is the player's own. `userMainData` must be filled before it is
    // copied here and into the garden race.
    player.gardenQuestData.infUser.front() = player.userMainData;
}

/// The main thread's CPU time for saving a large `PlayerData`, including the conversion to JSON. Throws if it
/// waited for the disk.
double SaveMilliseconds() {
    constexpr int kRounds = 200;

    const ScratchGame game;
    Model::Instance().Load();
    FillPlayerData(PlayerData::Current());

    // Read after loading and filling, so that only flushes during the saves count.
    const int flushes = files::FlushesWaitedFor();
    const double start = WorkSeconds();
    for (int round = 0; round < kRounds; ++round) {
        if (!Model::Instance().WriteRecord()) {
            throw std::runtime_error("cannot save");
        }
    }
    if (files::FlushesWaitedFor() > flushes) {
        throw std::runtime_error("every save waits for the disk");
    }
    // The average per save: 0.3 seconds for 200 rounds gives 1.5 ms.
    return (WorkSeconds() - start) * 1000 / kRounds;
}

} // namespace

BENCHMARK(slowest_frame) {
    constexpr double kMostMilliseconds = 4;

    const VisitCost& cost = CostOfVisit();
    const auto slowest = std::ranges::max_element(cost.frames, {}, &FrameCost::milliseconds);
    const int drawCalls = MostInAFrame(&FrameCost::drawCalls);
    const bool isQuick = slowest->milliseconds <= kMostMilliseconds;
    // The position of the slowest frame also finds its moment. It is shown only when the limit is
    // exceeded.
    const std::string where = isQuick ? "" : " in " + cost.moments[slowest - cost.frames.begin()];
    // The draw calls are the maximum of the whole visit and may come from another frame than the
    // slowest one.
    return {fmt::format("{:.2f} ms{}, {} draw calls", slowest->milliseconds, where, drawCalls),
            isQuick && drawCalls <= kMostDrawCalls};
}

BENCHMARK(save) {
    constexpr double kMostMilliseconds = 2;

    // The scratch game of this measurement is gone before the next line may start the visits,
    // which create their own.
    const double milliseconds = SaveMilliseconds();
    const std::string waits = MomentOfAFlush();
    return {fmt::format("{:.2f} ms, {}", milliseconds,
                        waits.empty() ? "no wait" : "the disk is waited for in " + waits),
            milliseconds <= kMostMilliseconds && waits.empty()};
}

} // namespace plum
