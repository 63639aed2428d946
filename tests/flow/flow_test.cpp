#include "flow/flow_test.h"

#include "core/events.h"
#include "core/scene_loader.h"
#include "engine/base/files.h"
#include "match3/bot/bot.h"
#include "match3/engine/match_manager.h"
#include "match3/engine/stage_data.h"
#include "ui/popup_system.h"

namespace plum {

void FlowTest::SetLevel(const std::string& rules) {
    WriteLevel("put o. 2,4 3,4 5,4\nput y. 4,4\n" + rules);
}

void FlowTest::WriteLevel(const std::string& text) {
    for (const int level : {kLevel, kLevel + 1}) {
        files::Replace(fmt::format("{}/{}A/{}.txt", options.dataFolder, DataManager::Path_Stage, level), text);
    }
}

void FlowTest::StartWithoutScene(const Prepare& prepare) {
    StartServices([&](PlayerData& player) {
        player.match3Data.level = kLevel;
        player.cointCount = kCoins;
        player.gemCount = kGems;
        player.piggyBankData.removed = true;
        player.seasonPassData.isIntroduce = true;
        player.collectorData.isIntroduce = true;
        player.gardenRaceData.isIntroduced = true;
        player.gardenQuestData.isIntroduced = true;
        Invoke(prepare, player);
    });

    GlobalEventObserver::Instance().FinishLevelEvent.Add(
        &PopupSystem::Instance(), [this](bool won, int movesLeft) { finishes.push_back({won, movesLeft}); });
}

void FlowTest::EnterLevel(const std::string& rules, const Prepare& prepare) {
    SetLevel(rules);
    StartWithoutScene(prepare);
    Open(PopupType::PopupGameStart);
    driver.Press("ButtonPlay");
    WaitForBoard();
}

void FlowTest::RunOutOfMoves(const Prepare& prepare) {
    EnterLevel(kLosing, prepare);
    MakeOpeningMove();
    WaitForPopup(PopupType::PopupOutofMoves);
}

void FlowTest::WinLevel(const std::string& rules, const Prepare& prepare) {
    EnterLevel(rules, prepare);
    MakeOpeningMove();
    WaitForPopup(PopupType::PopupGameWin);
}

void FlowTest::Open(PopupType type) {
    OpenPopup(type);
    StepSeconds(0.5f);
}

void FlowTest::WaitForPopup(PopupType type) {
    if (!StepUntil([type] { return Top() == type; }, 60)) {
        throw DriverError(fmt::format("{} did not come; on top is {}", EnumName(type), EnumName(Top())));
    }
}

void FlowTest::WaitForBoard() {
    const auto waits = [] {
        return !LoadSceneUtility::IsChanging() && Top() == PopupType::None && MatchManager::Instance() &&
               CurrentOutcome() == LevelOutcome::Waiting;
    };
    if (!StepUntil(waits)) {
        throw DriverError("The board does not wait for a move; on top is " + EnumName(Top()));
    }
    StepSeconds(0.2f);
}

void FlowTest::WaitForText(std::string_view text) {
    EXPECT_TRUE(StepUntil([&] { return driver.IsVisible(text); })) << text;
}

void FlowTest::MakeOpeningMove() {
    const MatchManager& match = *MatchManager::Instance();
    Bot::MakeByHand({match.GetBoard(5, 4), match.GetBoard(4, 4)}, driver);
}

void FlowTest::MakeMove() {
    Bot::MakeByHand(Bot(1).Choose().value(), driver);
    StepSeconds(0.5f);
}

void FlowTest::Hammer(std::string_view name) {
    driver.Until(name);
    const Vec2 place = driver.MiddleOf(driver.Find(name));
    for (int tap = 0; tap < 3; ++tap) {
        driver.Tap(place);
    }
}

void FlowTest::TapOutside() {
    driver.Tap(Vec2(12, 600));
}

void FlowTest::AnswerStore(bool buy) {
    driver.Press(buy ? "ConfirmPurchase" : "RefusePurchase");
    StepSeconds(0.5f);
}

PopupType FlowTest::Top() {
    const PopupBase* popup = PopupSystem::Instance().TopPopup();
    return popup ? popup->type : PopupType::None;
}

int FlowTest::Moves() {
    return MatchManager::Instance()->m_CSD->LimitMove();
}

int FlowTest::Lives() {
    return Player().stamina.count;
}

} // namespace plum
