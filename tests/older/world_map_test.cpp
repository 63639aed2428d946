#include "older/screens/world_map.h"

#include "core/save/secure_prefs.h"
#include "engine/effects/animator.h"
#include "engine/graphics/image.h"
#include "engine/ui/text_field.h"
#include "match3/engine/mission_manager.h"
#include "older/motion/sequences.h"
#include "older/older_shell_test.h"
#include "older/screens/stage_list.h"
#include "older/shell/widgets.h"
#include "ui/popup/popup_system.h"

namespace plum {

namespace {

class WorldMapTest : public OlderShellTest {
protected:
    static StageItemManager& Stages() { return *StageItemManager::Instance(); }

    static WorldMapUI& Bars() { return *WorldMapUI::Instance(); }
};

TEST_F(WorldMapTest, TapsLeadFromTheLevelOverTheMapToTheCarPortAndBack) {
    StartShell();
    UseTool("ShowMap");
    EXPECT_TRUE(driver.CanPress("Stage30"));
    EXPECT_FALSE(driver.CanPress("TopButtons/Pause"));

    driver.Press("OpenCarPort");
    EXPECT_EQ(Root().GetGameState(), GAMESTATE::CarPort);
    driver.Press("BackToMap");
    driver.Press("PlayLevel");
    Step(2);
    Settle();

    EXPECT_EQ(Root().GetGameState(), GAMESTATE::ThreeMatch);
    EXPECT_EQ(MovesLeft(), 20);
    StepSeconds(1);
    MakeReadyMove();
    Settle();
    EXPECT_EQ(MovesLeft(), 19);
}

TEST_F(WorldMapTest, ALevelThatWasLeftInTheMiddleOfAMoveStartsAgain) {
    StartShell();
    MakeReadyMove();
    StepSeconds(0.3f);
    Match().EndGame();
    // This makes a new piece on the hidden field.
    MissionManager::Instance()->ContinueBonus(1);
    StepSeconds(3);

    driver.Press("PlayLevel");
    Step(2);
    Settle();
    StepSeconds(1);
    MakeReadyMove();
    Settle();
    EXPECT_EQ(MovesLeft(), 19);
}

TEST_F(WorldMapTest, TheFreeCoinPaysForAVideoAndComesBackAfterItsCountdown) {
    StartShell();
    const int before = Gold();
    UseTool("ShowMap");

    driver.Press("FreeCoinVideo");
    WatchRewardedAd();
    EXPECT_EQ(SecurityPlayerPrefs::GetInt("MyGold", 0), before + 10);
    EXPECT_EQ(driver.TextOf("Gold/Amount"), std::to_string(before + 10));
    EXPECT_FALSE(Root().m_isTouch);

    StepSeconds(2);
    EXPECT_TRUE(Root().m_isTouch);
    EXPECT_FALSE(driver.IsVisible("FreeCoinVideo"));
    EXPECT_THAT(driver.TextOf("FreeCoin/Time"), testing::StartsWith("09:5"));

    driver.MoveClock(600);
    driver.Until("FreeCoinVideo");
    EXPECT_EQ(Root().m_GameData.FreeRewardnowindex, 1);
}

TEST_F(WorldMapTest, AFreeRewardThatIsNoGoldOrHasNoRowPaysNothing) {
    StartShell();
    const int before = Gold();

    for (const int row : {99, 2}) {
        Root().m_GameData.FreeRewardnowindex = row;
        Bars().VideoAdsRewardResult();
        EXPECT_EQ(SecurityPlayerPrefs::GetLong("FreeCoinTime", 0) != 0, row == 2);
    }
    EXPECT_EQ(Gold(), before);
}

TEST_F(WorldMapTest, AGoldRewardHoldsTheTouchesOnlyWhileItShowsOnTheMap) {
    StartShell();
    Bars().GoldSetting(100);
    EXPECT_TRUE(Root().m_isTouch);

    UseTool("ShowMap");
    Bars().GoldSetting(100);
    Bars().PackageiconClick();
    EXPECT_FALSE(IsOpen(PopupType::PopupCoinStore));

    Root().SetGameState(GAMESTATE::CarPort);
    EXPECT_TRUE(Root().m_isTouch);
    Root().SetGameState(GAMESTATE::WorldMap);
    EXPECT_FALSE(driver.IsVisible("GoldReward"));
}

TEST_F(WorldMapTest, TheMissionButtonPopsOnceAndOpensAPopupUpToMissionLevelFive) {
    StartShell();
    UseTool("ShowMap");
    const Animator* animator = Bars().missionicon->Owner()->GetComponent<Animator>();
    EXPECT_TRUE(animator->IsPlaying("BUTTON_POP"));
    StepSeconds(1);
    EXPECT_TRUE(animator->IsPlaying("IDLE_ANI"));

    for (const int missionLevel : {6, 5}) {
        Root().m_GameData.NowMissionLevel = missionLevel;
        driver.Press("Mission");
        EXPECT_EQ(IsOpen(PopupType::PopupPause), missionLevel == 5);
    }
}

TEST_F(WorldMapTest, TheTimeScaleCheatTakesOnlyNumbersFromZeroOn) {
    StartShell();

    for (const auto& [text, scale] : {std::pair{"2.5", 2.5f}, {"-1", 2.5f}, {"fast", 2.5f}, {"0", 0.0f}}) {
        Bars().ui_input_timescale_num->SetText(text);
        Bars().cheatChangeTimeScale();
        EXPECT_EQ(GameClock().timeScale, scale) << text;
    }
}

TEST_F(WorldMapTest, AGateAsksForItsStars) {
    StartShell(19);

    for (const int stars : {29, 30}) {
        Root().m_GameData.MyStar = stars;
        EXPECT_EQ(Stages().GateWayChk(), stars == 30);
        EXPECT_EQ(Stages().NeedStar, 30);
    }
}

TEST_F(WorldMapTest, TheNextStagePaysABoxShowsTheStarsAndStartsALevel) {
    StartShell(10);
    const int before = Gold();
    Stages().nowplaystage = 10;
    Stages().rewardstar = 4;

    Stages().DirNextStage();
    Step(2);

    const StageItem* cleared = Stages().TotalStage[10];
    EXPECT_EQ(SecurityPlayerPrefs::GetInt("MyGold", 0), before + 50);
    EXPECT_FALSE(cleared->cgoldbox->Owner()->IsActiveSelf());
    EXPECT_TRUE(cleared->star[2]->IsActiveSelf());
    EXPECT_NE(Stages().TotalStage[11]->BG->sprite, Stages().TotalStage[12]->BG->sprite);
    EXPECT_EQ(SecurityPlayerPrefs::GetInt("CurrentStage", 0), 11);
    EXPECT_EQ(Match().m_StageIndex, 12);
}

TEST_F(WorldMapTest, TheNextStageCrossesIntoTheNextPartAndStopsAtTheLastButton) {
    StartShell(48);
    Stages().DirNextStage();
    EXPECT_EQ(SecurityPlayerPrefs::GetInt("CurrenPart", 0), 1);
    EXPECT_EQ(Stages().CurrentStage, 0);

    for (int stage = 0; stage < 15; ++stage) {
        Stages().DirNextStage();
    }
    EXPECT_EQ(Stages().TotalnowStage, 59);

    // At the last stage a clear no longer keeps the Play button from starting the level.
    Root().newstageclear = true;
    Root().PlayLevel();
    EXPECT_FALSE(Root().newstageclear);

    Root().m_GameData.CurrentPart = 2;
    Stages().Init();
    EXPECT_EQ(std::pair(Stages().CurrentPart, Stages().CurrentStage), std::pair(1, 9));
}

TEST_F(WorldMapTest, ABoxOpensOnTheMapAndGivesTheTouchesBack) {
    StartShell(25);
    UseTool("OpenMapBox");
    EXPECT_FALSE(Root().m_isTouch);

    StepSeconds(1);
    EXPECT_TRUE(Root().m_isTouch);
    EXPECT_EQ(Stages().Gold, 80);
    EXPECT_TRUE(Stages().TotalStage[25]->ogoldbox->IsActive());
}

TEST_F(WorldMapTest, TheStageClearSceneRaisesTheLevelOnceOnlineAndOffline) {
    StartShell();

    for (const char* mode : {"works", "offline"}) {
        const int level = Player().match3Data.level;
        ChangeServices(fmt::format(R"({{"modes": {{"connectivity": "{}"}}}})", mode));
        UseTool("ShowStageClear");

        ASSERT_TRUE(StepUntil([] { return IsOpen(PopupType::PopupGameComplete); }));
        ASSERT_TRUE(StepUntil([] { return !PopupSystem::Instance().IsShowingPopup(); }));
        StepSeconds(1);
        EXPECT_EQ(Player().match3Data.level, level + 1) << mode;
    }
}

TEST_F(WorldMapTest, ClearingASpecialMissionRaisesTheMissionLevelAndOpensThePausePopup) {
    StartShell(30);
    Root().m_specialmissionchk = true;
    UseTool("ShowStageClear");

    ASSERT_TRUE(StepUntil([] { return IsOpen(PopupType::PopupPause); }));
    EXPECT_EQ(SecurityPlayerPrefs::GetInt("nowmissionlevel", 0), 1);
    EXPECT_EQ(Player().match3Data.level, 31);
    EXPECT_FALSE(Root().m_specialmissionchk);
}

} // namespace

} // namespace plum
