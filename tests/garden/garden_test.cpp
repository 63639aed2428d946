#include "garden/garden_test.h"

#include "core/scene_loader.h"
#include "engine/base/files.h"
#include "events/garden/quest_rules.h"
#include "events/garden/race_rules.h"
#include "match3/bot/bot.h"
#include "match3/engine/match_manager.h"
#include "match3/engine/stage_data.h"
#include "ui/popup_system.h"

namespace plum {

namespace {

using enum PopupType;

constexpr auto kOneMoveLevel = "put o. 2,4 3,4 5,4\nput y. 4,4\nmoves 1\ngoal orange 3";
constexpr int kWrittenLevels = 12;

void MakeVeteran(PlayerData& player, int level) {
    player.match3Data.level = level;
    player.piggyBankData.removed = true;
    player.appRated = true;
    player.seasonPassData.isIntroduce = true;
    player.collectorData.isIntroduce = true;
    player.gardenRaceData.isIntroduced = true;
    player.gardenQuestData.isIntroduced = true;
}

} // namespace

void GardenTest::Start(const Prepare& prepare) {
    StartServices([&](PlayerData& player) {
        MakeVeteran(player, kLevel);
        Invoke(prepare, player);
    });
}

void GardenTest::StartAtHome(const Prepare& prepare) {
    for (int level = kLevel; level < kLevel + kWrittenLevels; ++level) {
        files::Replace(fmt::format("{}/{}A/{}.txt", options.dataFolder, DataManager::Path_Stage, level),
                       kOneMoveLevel);
    }
    StartInScene("HomeDesignScene", [&](PlayerData& player) {
        MakeVeteran(player, kLevel);
        player.homeDesignData.GetCurrentUnlockedRoomData()->enterTimeCount = 1;
        Invoke(prepare, player);
    });
}

void GardenTest::RunQuest(int wins, bool changePending) {
    GardenQuestUtility::GenerateGardenQuestData();
    Player().questCount = wins;
    QuestRecord().questCanChange = changePending;
}

void GardenTest::RunRace(int wins, std::vector<int> ranks) {
    GardenRaceUtility::SetRaceCountInDay();
    GardenRaceUtility::SetTimeResetPack();
    GardenRaceUtility::GenerateGardenRace({});
    Player().raceCount = wins;
    RaceRecord().userRank = std::move(ranks);
}

void GardenTest::SendAwayOtherPopups(PopupType awaited) {
    const PopupType others[] = {PopupReward,        PopupDailyBonus,  PopupWelcomeBack,
                                PopupWeeklyPack,    PopupMonthlyPack, PopupChristmasPack,
                                PopupValentinePack, PopupNewYearPack, PopupStarterPack};
    if (Top() != awaited && std::ranges::count(others, Top()) > 0) {
        PopupSystem::Instance().ClosePopup();
    }
}

void GardenTest::WaitFor(PopupType type) {
    const auto arrived = [&] {
        SendAwayOtherPopups(type);
        return Top() == type && PopupSystem::Instance().TopPopup()->Owner()->IsActive();
    };
    if (!StepUntil(arrived, 60)) {
        throw DriverError(fmt::format("{} did not come; on top is {}", EnumName(type), EnumName(Top())));
    }
}

void GardenTest::WaitForHome() {
    constexpr int kQuietFrames = 150;
    int quiet = 0;
    const auto settled = [&] {
        SendAwayOtherPopups(None);
        quiet = Top() == None && !LoadSceneUtility::IsChanging() ? quiet + 1 : 0;
        return quiet > kQuietFrames;
    };
    if (!StepUntil(settled)) {
        throw DriverError("The home screen is not clear; on top is " + EnumName(Top()));
    }
}

void GardenTest::EnterLevel() {
    WaitFor(PopupGameStart);
    StepSeconds(1);
    driver.Press(driver.IsVisible("ButtonNext") ? "ButtonNext" : "ButtonPlay");
    WaitFor(PopupGameMessageStart);
    ASSERT_TRUE(StepUntil([] { return Top() == None && CurrentOutcome() == LevelOutcome::Waiting; }));
    StepSeconds(0.2f);
}

void GardenTest::WinLevel() {
    EnterLevel();
    const MatchManager& match = *MatchManager::Instance();
    Bot::MakeByHand({match.GetBoard(5, 4), match.GetBoard(4, 4)}, driver);
    WaitFor(PopupGameWin);
    driver.Press("PopupGameWin/Continue");
}

PopupType GardenTest::Top() {
    const PopupBase* popup = PopupSystem::Instance().TopPopup();
    return popup ? popup->type : None;
}

} // namespace plum
