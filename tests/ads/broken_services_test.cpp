#include "harness/play_test.h"
#include "services/local/stand_in.h"

namespace plum {
namespace {

class BrokenServicesTest : public PlayTest, public testing::WithParamInterface<const char*> {};

TEST_P(BrokenServicesTest, TheGameStartsAndALevelIsWonAndPaid) {
    TurnAdsOn();
    for (const auto& [service, mode] : std::map(StandInSettings::Instance().modes)) {
        ChangeServices(fmt::format(R"({{"modes": {{"{}": "{}"}}}})", service, GetParam()));
    }
    WriteLevels(OneMoveLevel("moves 3\ngoal orange 3"));
    StartAsReturningPlayer([](PlayerData& player) {
        MakeVeteran(player);
        player.appRated = true;
        player.homeDesignData.GetCurrentUnlockedRoomData()->enterTimeCount = 1;
    });
    CloseGreetings();
    const int coins = Player().cointCount;

    driver.Press("Hud/Play");
    driver.Press("ButtonPlay");
    WaitForBoard();
    MakeOpeningMove();
    WaitForPopup(PopupType::PopupGameWin);
    driver.Press("PopupGameWin/Continue");

    EXPECT_TRUE(StepUntil([] { return Top() != PopupType::PopupGameWin; }));
    EXPECT_EQ(Player().match3Data.level, kLevel + 1);
    EXPECT_GT(Player().cointCount, coins);
}

INSTANTIATE_TEST_SUITE_P(Modes, BrokenServicesTest, testing::Values("fails", "silent", "offline"),
                         [](const auto& mode) { return std::string(mode.param); });

} // namespace
} // namespace plum
