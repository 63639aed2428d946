#include "events/event_test.h"

#include "core/scenes/scene_loader.h"
#include "events/garden/quest_rules.h"
#include "events/garden/race_rules.h"

namespace plum {

using enum PopupType;

void EventTest::Start(const Prepare& prepare) {
    StartServices([&](PlayerData& player) {
        MakeVeteran(player);
        Invoke(prepare, player);
    });
}

void EventTest::StartAtHome(const Prepare& prepare) {
    constexpr int kWrittenLevels = 12;

    WriteLevels(OneMoveLevel("moves 8\ngoal red 3", 'r'), kWrittenLevels);
    StartInScene(LoadSceneUtility::HomeDesignSceneName, [&](PlayerData& player) {
        MakeVeteran(player);
        player.appRated = true;
        player.homeDesignData.GetCurrentUnlockedRoomData()->enterTimeCount = 1;
        Invoke(prepare, player);
    });
}

void EventTest::RunQuest(int wins, bool changePending) {
    GardenQuestUtility::GenerateGardenQuestData();
    Player().questCount = wins;
    QuestRecord().questCanChange = changePending;
}

void EventTest::RunRace(int wins, std::vector<int> ranks) {
    GardenRaceUtility::SetRaceCountInDay();
    GardenRaceUtility::SetTimeResetPack();
    GardenRaceUtility::GenerateGardenRace({});
    Player().raceCount = wins;
    RaceRecord().userRank = std::move(ranks);
}

void EventTest::SendAwayOtherPopups(PopupType awaited) {
    const PopupType others[] = {PopupReward,        PopupDailyBonus,  PopupWelcomeBack,
                                PopupWeeklyPack,    PopupMonthlyPack, PopupChristmasPack,
                                PopupValentinePack, PopupNewYearPack, PopupStarterPack};
    if (Top() != awaited && std::ranges::count(others, Top()) > 0) {
        PopupSystem::Instance().ClosePopup();
    }
}

void EventTest::WaitFor(PopupType type) {
    const auto arrived = [&] {
        SendAwayOtherPopups(type);
        return Top() == type && PopupSystem::Instance().TopPopup()->Owner()->IsActive();
    };
    if (!StepUntil(arrived, 60)) {
        throw DriverError(fmt::format("{} did not come; on top is {}", EnumName(type), EnumName(Top())));
    }
}

void EventTest::WaitForHome() {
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

void EventTest::EnterLevel() {
    WaitFor(PopupGameStart);
    StepSeconds(1);
    driver.Press(driver.IsVisible("ButtonNext") ? "ButtonNext" : "ButtonPlay");
    WaitForPopup(PopupGameMessageStart);
    WaitForBoard();
}

void EventTest::WinLevel() {
    EnterLevel();
    MakeOpeningMove();
    WaitFor(PopupGameWin);
    driver.Press("PopupGameWin/Continue");
}

void EventTest::Open(PopupType type) {
    OpenPopup(type);
    WaitUntilClosable(type);
}

void EventTest::WaitUntilClosable(PopupType type) {
    constexpr float kLongestOpening = 40;
    driver.Until(EnumName(type) + "/Close", kLongestOpening);
}

void EventTest::Close(PopupType type) {
    WaitUntilClosable(type);
    driver.Tap(EnumName(type) + "/Close");
    StepSeconds(0.3f);
}

void EventTest::Collect() {
    WaitForPopup(PopupReward);
    StepSeconds(1);
    driver.Press("Collect");
    StepSeconds(2);
}

bool EventTest::IsReady(const std::string& card) {
    return FindObject(card + "/Ready")->IsActiveSelf();
}

} // namespace plum
