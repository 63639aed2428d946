#include "flow/flow_test.h"

#include "core/events.h"
#include "match3/stage/stage_record.h"
#include "tools/bots/bot.h"
#include "ui/popup/popup_system.h"

namespace plum {

void FlowTest::SetLevel(const std::string& rules) {
    WriteLevels(OneMoveLevel(rules));
}

void FlowTest::StartWithoutScene(const Prepare& prepare) {
    StartServices([&](PlayerData& player) {
        MakeVeteran(player);
        player.cointCount = kCoins;
        player.gemCount = kGems;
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

void FlowTest::WaitForText(std::string_view text) {
    EXPECT_TRUE(StepUntil([&] { return driver.IsVisible(text); })) << text;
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

int FlowTest::Lives() {
    return Player().stamina.count;
}

} // namespace plum
