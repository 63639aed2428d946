#include "core/save/secure_prefs.h"
#include "core/scenes/scene_loader.h"
#include "core/sound/audio.h"
#include "engine/scene/scene_object.h"
#include "flow/flow_test.h"
#include "match3/scene/level_sound.h"

namespace plum {
namespace {

using enum PopupType;
using testing::ElementsAre;
using testing::IsEmpty;

class PauseTest : public FlowTest {
protected:
    void Pause() {
        driver.Press("Pause");
        driver.Until("PopupPause/Resume");
    }
};

TEST_F(PauseTest, OnlyButtonsCloseThePausePopupAndTheSoundSwitchesAreKept) {
    EnterLevel("moves 9\ngoal orange 99");
    Pause();
    TapOutside();
    EXPECT_EQ(Top(), PopupPause);

    driver.Press("PopupPause/Music");
    driver.Press("PopupPause/Sound");
    EXPECT_FALSE(AudioSettingInterface::IsMusicEnabled() || AudioSettingInterface::IsSFXEnabled());
    EXPECT_FALSE(pandrel::SoundManager::Instance().isBGM || pandrel::SoundManager::Instance().isEffect);
    driver.Press("PopupPause/Music");
    EXPECT_TRUE(SecurityPlayerPrefs::GetBool("isBGM", false));
    EXPECT_FALSE(SecurityPlayerPrefs::GetBool("isEffect", true));

    driver.Press("PopupPause/Resume");
    MakeMove();
    EXPECT_EQ(MovesLeft(), 8);
    EXPECT_EQ(Lives(), 5);
}

TEST_F(PauseTest, ARestartCostsALifeAndReportsNoLoss) {
    EnterLevel("moves 9\ngoal orange 99");
    MakeOpeningMove();
    Pause();

    Player().AddStamina(-5);
    driver.Press("PopupPause/Restart");
    EXPECT_EQ(Top(), PopupStaminaStore);
    Player().AddStamina(3);
    driver.Press("PopupStaminaStore/Close");

    driver.Press("PopupPause/Restart");
    driver.Press("ButtonPlay");
    WaitForBoard();
    EXPECT_EQ(MovesLeft(), 9);
    EXPECT_EQ(Lives(), 2);
    EXPECT_THAT(finishes, IsEmpty());
}

TEST_F(PauseTest, QuittingInMidMoveCostsOneLife) {
    EnterLevel(kLosing);
    MakeOpeningMove();
    Pause();
    Hammer("PopupPause/Quit");
    WaitForScene(LoadSceneUtility::HomeDesignSceneName);

    EXPECT_EQ(Lives(), 4);
    EXPECT_THAT(finishes, ElementsAre(Finish{false, 0}));
    EXPECT_EQ(FindObject("PopupOutofMoves"), nullptr);
}

class RestartInMidMoveTest : public PauseTest, public testing::WithParamInterface<const char*> {};

TEST_P(RestartInMidMoveTest, AWinOrLossOfTheOldBoardIsIgnored) {
    EnterLevel(GetParam());
    MakeOpeningMove();
    Pause();
    driver.Press("PopupPause/Restart");
    StepSeconds(15);

    EXPECT_EQ(Top(), PopupGameStart);
    EXPECT_EQ(Player().match3Data.level, kLevel);
    EXPECT_EQ(Lives(), 4);
}

INSTANTIATE_TEST_SUITE_P(WonOrLost, RestartInMidMoveTest,
                         testing::Values("moves 3\ngoal orange 3", "moves 1\ngoal orange 99"));

TEST_F(PauseTest, APopupThatLeadsAwayStaysUntilTheLoadingScreenCoversIt) {
    const std::pair<PopupType, const char*> waysOut[] = {{PopupPause, "Quit"},
                                                         {PopupGameFail, "Home"},
                                                         {PopupGameStart, "Close"},
                                                         {PopupGameStart, "ButtonPlay"}};
    for (const auto& [popup, button] : waysOut) {
        SCOPED_TRACE(button);
        NewGame(Ending::Kill);
        EnterLevel(kWinnable);
        Open(popup);
        driver.Press(fmt::format("{}/{}", EnumName(popup), button));
        StepSeconds(0.3f);
        EXPECT_TRUE(driver.IsVisible(EnumName(popup)));
        StepSeconds(1);
        EXPECT_FALSE(FindObject(EnumName(popup)));
    }
}

TEST_F(PauseTest, PauseCannotInterruptAWin) {
    EnterLevel(kWinnable);
    MakeOpeningMove();
    WaitForPopup(PopupGameComplete);
    while (Top() != PopupGameWin) {
        driver.Tap(FindObject("TopButtons/Pause"));
        ASSERT_NE(Top(), PopupPause);
    }
}

TEST_F(PauseTest, ALevelThatIsWonBehindThePauseCannotBeLost) {
    EnterLevel(kWinnable);
    driver.Press("MiniShop");
    driver.Press("PopupMiniShop/Boosters/Lightning/Buy");
    driver.Until("ConfirmPurchase");
    ChangeServices(R"({"modes": {"store": "slow"}, "slowSeconds": 5})");
    driver.Press("ConfirmPurchase");
    const double confirmed = GameClock().Time();
    driver.Press("PopupMiniShop/Close");
    while (GameClock().Time() < confirmed + 4.3) {
        Step();
    }

    // The purchase's reward opens over the pause, and the level is won behind both.
    MakeOpeningMove();
    Pause();
    WaitForPopup(PopupReward);
    StepSeconds(5);
    driver.Press("PopupReward/Collect");
    while (Top() != PopupGameWin) {
        Step();
        ASSERT_FALSE(driver.CanPress("PopupPause/Quit") && Player().match3Data.level > kLevel);
    }
    EXPECT_EQ(Lives(), 5);
    EXPECT_THAT(finishes, ElementsAre(Finish{true, 2}));
}

TEST_F(PauseTest, AGardenQuestIsLostOnlyAfterAWarning) {
    EnterLevel(kWinnable);
    GardenQuestData& quest = Player().gardenQuestData;
    quest.isStartedQuest = true;

    Pause();
    driver.Press("PopupPause/Quit");
    WaitForText("You will fail the Garden Quest!");
    EXPECT_FALSE(driver.IsVisible("PopupGiveup/Retry"));
    driver.Press("PopupGiveup/Cancel");
    EXPECT_EQ(Top(), PopupPause);
    EXPECT_FALSE(quest.isLoseQuest);

    driver.Press("PopupPause/Quit");
    Hammer("PopupGiveup/Confirm");
    EXPECT_TRUE(quest.isLoseQuest);
    EXPECT_TRUE(LoadSceneUtility::IsChanging());
    EXPECT_EQ(Lives(), 4);
    EXPECT_THAT(finishes, ElementsAre(Finish{false, 0}));
}

TEST_F(PauseTest, AGardenQuestThatIsAlreadyLostNeedsNoWarning) {
    EnterLevel(kWinnable, [](PlayerData& player) {
        player.gardenQuestData.isStartedQuest = true;
        player.gardenQuestData.isLoseQuest = true;
    });
    Pause();
    driver.Press("PopupPause/Quit");
    EXPECT_TRUE(LoadSceneUtility::IsChanging());
}

} // namespace
} // namespace plum
